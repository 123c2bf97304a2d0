using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Additional folders, checksums and functions of the program, and ways to test the crash reporter.</summary>
public static class ApplicationUtilsExt
{
    extension(ApplicationUtils)
    {
        /// <summary>The folder for downloaded resources. It is outside the data folder, so it survives when the player's data is deleted.</summary>
        public static string AssetsDirectory => Path.Combine(App.Current.Files.Folder, "QuorvaneData");

        public static string OpsSaveDirectory => Path.Combine(ApplicationUtils.SaveDirectory, "ops");

        public static string GameResources => Path.Combine(ApplicationUtils.AssetsDirectory, "resources", "game");

        public static string OpsResources => Path.Combine(ApplicationUtils.AssetsDirectory, "resources", "ops");

        public static bool IsBuildOrSimulator() => true;

        public static void Quit() => App.Current.Quit();

        /// <summary>Returns the checksum of the text's UTF-32 bytes.</summary>
        public static byte CalculateChecksum(string text) => ApplicationUtils.CalculateChecksum(Encoding.UTF32.GetBytes(text));

        /// <summary>Returns the lowest eight bits of the sum of all bytes.</summary>
        public static byte CalculateChecksum(byte[] bytes)
        {
            byte sum = 0;
            foreach (byte value in bytes) sum += value;
            return sum;
        }

        /// <summary>Creates a folder if it is missing. Returns false with the exception if that fails.</summary>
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

        /// <summary>Throws an exception for the caller to catch, to test the crash reporter.</summary>
        public static void TestNonfatal() => throw new Exception("TestNonfatal");

        /// <summary>Blocks the thread for seven seconds, to test how a frozen program is reported.</summary>
        public static void TestAnr() => Thread.Sleep(7000);

        /// <summary>Ends the program with an unhandled exception, to test the crash reporter.</summary>
        public static void TestCrash() => new Thread(() => throw new Exception("This is a test crash, ignore.")).Start();
    }
}
