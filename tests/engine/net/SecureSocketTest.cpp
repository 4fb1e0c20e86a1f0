/*
 * Opens a web socket over TLS against a local server and checks that a certificate is accepted
 * only if it is trusted and names the right host. The server makes its certificate and writes it
 * to a file, then serves one connection on its own thread. The test names that file, or an empty
 * one, in the environment before the client opens. The client hears either the server's greeting
 * or an error.
 */
#include "engine/net/WebSocket.h"
#include "tests/support/EngineTest.h"
#include <netinet/in.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <thread>

namespace Com::Velquor {
namespace {

// Accepts one web socket over TLS on loopback, with a self-signed certificate for `name` that it also writes to a file.
class OneShotTlsServer {
public:
    OneShotTlsServer(const char* name, const std::string& certificateFile) {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        // Valid from a minute ago, so that it already holds when the client looks at it, and for
        // one hour.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(name), -1,
                                   -1, 0);
        // Issuer and subject are the same, which makes it self-signed; the subject must be
        // complete before it is copied.
        X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
        X509_set_pubkey(certificate, key);
        // The signature covers all the fields above, so it has to come after them.
        X509_sign(certificate, key, EVP_sha256());
        BIO* file = BIO_new_file(certificateFile.c_str(), "w");
        PEM_write_bio_X509(file, certificate);
        BIO_free(file);
        SSL_CTX_use_certificate(context, certificate);
        SSL_CTX_use_PrivateKey(context, key);
        // Without tickets, the server sends nothing after the handshake but its own reply.
        SSL_CTX_set_num_tickets(context, 0);
        // The context holds its own references to both, so these can go.
        X509_free(certificate);
        EVP_PKEY_free(key);

        socklen_t size = sizeof address;
        EXPECT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size), 0);
        // Replaces the port 0 in `address` by the one the system chose, which `Url` reads.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        listen(listener, 1);
        thread = std::thread([this] { Serve(); });
    }
    ~OneShotTlsServer() {
        // Wakes the thread if it still waits in `accept`, where `join` would hang. The listener is
        // closed after the join, when the thread no longer uses it.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
        SSL_CTX_free(context);
    }

    std::string Url() const { return "wss://localhost:" + std::to_string(ntohs(address.sin_port)); }

private:
    void Serve() {
        const int connection = accept(listener, nullptr, nullptr);
        SSL* ssl = SSL_new(context);
        SSL_set_fd(ssl, connection);
        // A client that rejects the certificate breaks off the handshake, and then there is
        // nothing to upgrade.
        if (SSL_accept(ssl) == 1) Upgrade(ssl);
        SSL_free(ssl);
        close(connection);
    }

    static void Upgrade(SSL* ssl) {
        std::string request;
        // Reads single bytes, to stop exactly at the blank line that ends the request.
        for (char c; !request.ends_with("\r\n\r\n") && SSL_read(ssl, &c, 1) == 1;) request += c;
        // The key is 16 bytes in Base64, so 24 characters. The web socket protocol has this fixed
        // text appended to it before hashing.
        const std::string proof = request.substr(request.find("Key: ") + 5, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        unsigned char digest[20], accept[32];
        EVP_Digest(proof.data(), proof.size(), digest, nullptr, EVP_sha1(), nullptr);
        // The 20 bytes of the hash become 28 characters and a closing zero, which fit into 32; the
        // reply leaves out the zero.
        EVP_EncodeBlock(accept, digest, sizeof digest);
        // The first frame follows the blank line at once: 0x81 is a complete text message, 2 its
        // length. Both go out in one write, so the client must not lose bytes that come along with
        // the handshake.
        const std::string reply =
            "HTTP/1.1 101 OK\r\nUpgrade: websocket\r\nConnection: upgrade\r\nSec-WebSocket-Accept: " + std::string(accept, accept + 28) +
            "\r\n\r\n\x81\x02hi";
        SSL_write(ssl, reply.data(), int(reply.size()));
    }

    SSL_CTX* context = SSL_CTX_new(TLS_server_method());
    int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    std::thread thread;
};

using SecureSocketTest = EngineTest;

TEST_F(SecureSocketTest, OpensOnlyWithATrustedCertificateOfTheRightName) {
    // The second case trusts no certificate at all. The third trusts this one, but it is made out
    // to another name than the "localhost" in the URL.
    const std::tuple<const char*, bool, const char*> cases[] = {
        {"localhost", true, "hi"}, {"localhost", false, "certificate verify failed"}, {"elsewhere", true, "certificate verify failed"}};
    for (const auto& [name, isTrusted, expected] : cases) {
        const std::string file = TemporaryFolder() + "/certificate.pem";
        const OneShotTlsServer server(name, file);
        // Must come before `Open`, since OpenSSL takes its trusted certificates from this file
        // when it loads the default ones.
        setenv("SSL_CERT_FILE", isTrusted ? file.c_str() : "/dev/null", true);

        List<std::string> heard;
        const auto socket = Create<WebSocket>(server.Url());
        // Texts and errors go into one list, so its first entry is whatever happened first.
        socket->onText = socket->onError = {this, [&](const std::string& text) { heard.Add(text); }};
        socket->Open();
        // The sleep gives the server's thread real time between the frames.
        ASSERT_TRUE(StepUntil([&] { return usleep(1000), !heard.IsEmpty(); }, 600));
        EXPECT_THAT(heard.First(), testing::StartsWith(expected));
    }
    unsetenv("SSL_CERT_FILE");
}

}
}
