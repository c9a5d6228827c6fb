using Benchmarks;

// Benchmarks [part of a name]. Each class that implements IBenchmark is one; it prints ratios measured side by side.
foreach (var type in typeof(IBenchmark).Assembly.GetTypes().Where(t => t.IsClass && t.IsAssignableTo(typeof(IBenchmark))).OrderBy(t => t.Name))
    if (args.Length == 0 || type.Name.Contains(args[0], StringComparison.OrdinalIgnoreCase))
        ((IBenchmark)Activator.CreateInstance(type)!).Run();
