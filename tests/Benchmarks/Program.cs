Benchmarks.JsonBenchmark.Run();
