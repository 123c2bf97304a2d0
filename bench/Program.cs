using Twinsight.Bench;
using Twinsight.Bench.Net;

switch (args)
{
    case ["crc"]: CrcBench.Run(); break;
    case ["packages"]: PackageBench.Run(); break;
    case ["fuzz-packages"]: PackageFuzz.Run(seconds: 60); break;
    default: Console.WriteLine("Say what to measure: crc, packages, fuzz-packages"); break;
}
