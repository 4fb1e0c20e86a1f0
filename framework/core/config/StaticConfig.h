#pragma once

namespace Com::Velquor::Pelmont {

// Where the log viewer's mails come from and go to. An operator puts in addresses of their own.
struct StaticConfig {
    static constexpr const char* LoggerSenderAccount = "client@corvane.example";
    static constexpr const char* DefaultLoggerSendToAccount = "logs@corvane.example";
};

}
