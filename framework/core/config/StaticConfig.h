#pragma once

namespace Com::Velquor::Pelmont {

// Where the log viewer's mails come from and go to. Replace both addresses before you run the game for real players.
struct StaticConfig {
    static constexpr const char* LoggerSenderAccount = "client@corvane.example";
    static constexpr const char* DefaultLoggerSendToAccount = "logs@corvane.example";
};

}
