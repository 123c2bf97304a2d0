// One app runs in a process at a time, so its tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
