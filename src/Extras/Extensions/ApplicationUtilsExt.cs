using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Further folders of the program, its end, and ways to try how its failures are reported.</summary>
public static class ApplicationUtilsExt
{
    extension(ApplicationUtils)
    {
        /// <summary>Beside the data folder, so that it outlives the player's data.</summary>
        public static string AssetsDirectory => Path.Combine(App.Current.Files.Folder, "QuorvaneData");

        public static string OpsSaveDirectory => Path.Combine(ApplicationUtils.SaveDirectory, "ops");

        public static string GameResources => Path.Combine(ApplicationUtils.AssetsDirectory, "resources", "game");

        public static string OpsResources => Path.Combine(ApplicationUtils.AssetsDirectory, "resources", "ops");

        public static bool IsBuildOrSimulator() => true;

        public static void Quit() => App.Current.Quit();

        /// <summary>The checksum of the text's UTF-32 bytes.</summary>
        public static byte CalculateChecksum(string text) => ApplicationUtils.CalculateChecksum(Encoding.UTF32.GetBytes(text));

        /// <summary>The sum of all bytes, of which the lowest eight bits are kept.</summary>
        public static byte CalculateChecksum(byte[] bytes)
        {
            byte sum = 0;
            foreach (byte value in bytes) sum += value;
            return sum;
        }

        /// <summary>Makes a folder when it is missing; false with the reason when the disk refuses.</summary>
        public static bool CreateDirectory(string directory, out Exception? exception)
        {
            try
            {
                Directory.CreateDirectory(directory);
                exception = null;
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                exception = e;
                return false;
            }
        }

        /// <summary>Tries the crash reporter with an exception that somebody catches.</summary>
        public static void TestNonfatal() => throw new Exception("TestNonfatal");

        /// <summary>Tries how a program that does not answer is reported.</summary>
        public static void TestAnr() => Thread.Sleep(7000);

        /// <summary>Tries the crash reporter by ending the program with an exception that nobody catches.</summary>
        public static void TestCrash() => new Thread(() => throw new Exception("This is a test crash, ignore.")).Start();
    }
}
