// The sanitizers call these functions to get their options. So the options apply however the program is started.
#ifdef __SANITIZE_ADDRESS__

// `handle_sigfpe=0` leaves a division by zero to FrameLoop, which throws. Without `intercept_tls_get_addr=0` the leak check of g++ 12
// crashes now and then. The other two options keep freed memory, and use it again once 64 MB more have been freed: getting fresh memory
// from the system would take a fifth of the tests' time.
extern "C" const char* __asan_default_options() {
    return "handle_sigfpe=0:intercept_tls_get_addr=0:allocator_release_to_os_interval_ms=-1:quarantine_size_mb=64";
}
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

#endif
