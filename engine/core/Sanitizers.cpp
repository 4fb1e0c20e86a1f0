// The sanitizers ask the program for its options, so these hold however it is started.
#ifdef __SANITIZE_ADDRESS__

// A division by zero is ours to handle: it throws. Following the thread storage of libraries that are loaded at run time makes the leak
// check of g++ 12 crash now and then. Fresh pages cost the tests a fifth of their time, so freed memory is kept, and is used again
// after 64 MB more have been freed.
extern "C" const char* __asan_default_options() {
    return "handle_sigfpe=0:intercept_tls_get_addr=0:allocator_release_to_os_interval_ms=-1:quarantine_size_mb=64";
}
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

#endif
