using Twinsight.Bench;

if (args is ["crc"]) CrcBench.Run();
else Console.WriteLine("Say what to measure: crc");
