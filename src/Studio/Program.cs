Console.WriteLine("Twinsight");
