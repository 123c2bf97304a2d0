using Twinsight.Bench;
using Twinsight.Bench.Net;
using Twinsight.Bench.Windows;

switch (args)
{
    case ["crc"]: CrcBench.Run(); break;
    case ["packages"]: PackageBench.Run(); break;
    case ["fuzz-packages"]: PackageFuzz.Run(seconds: 60); break;
    case ["windows"]: return WindowBench.Run() ? 0 : 1;
    default: Console.WriteLine("Say what to measure: crc, packages, fuzz-packages, windows"); break;
}
return 0;
