using Twinsight.Bench;
using Twinsight.Bench.Windows;

if (args is ["crc"]) CrcBench.Run();
else if (args is ["windows"]) return WindowBench.Run() ? 0 : 1;
else Console.WriteLine("Say what to measure: crc, windows");
return 0;
