/*
 * Reads option pairs from the command line, makes a description if none is given, and hands the
 * folders to PackageBuilder. Wrong options end the run before anything is packed, while failures
 * during packing are reported as one line.
 */
namespace Twinsight.Studio;

/// <summary>The command that turns a folder of data into one content package.</summary>
public static class PackageCommand
{
    public const string Usage = "-i DATA-FOLDER -o OUTPUT-FOLDER [-c DESCRIPTION.json]";

    /// <summary>Builds the package and prints the result. Returns 0 for success, 1 if packing failed, 2 for wrong options.</summary>
    public static int Run(string[] args)
    {
        string data = "", output = "", description = "";
        // Options and values alternate, so the index moves by two. A last option without a value
        // gets an empty one: "-i data -o" leaves output empty and ends at the check for required
        // folders.
        for (int i = 0; i < args.Length; i += 2)
        {
            string value = i + 1 < args.Length ? args[i + 1] : "";
            switch (args[i])
            {
                case "-i": data = value; break;
                case "-o": output = value; break;
                case "-c": description = value; break;
                default: return WrongOptions($"Unknown option '{args[i]}'.");
            }
        }

        if (data.Length == 0 || output.Length == 0) return WrongOptions("The data folder and the output folder are required.");
        try
        {
            var json = new RuntimeJsonProvider();
            // Without -c the packer describes the data folder itself, and the builder then reads
            // that description from the same folder.
            if (description.Length == 0)
            {
                var packer = new QVRDataPacker(json);
                if (!packer.CreateQvrDataContentFileData(data, out string message)) throw new IOException(message);
                description = Path.Combine(data, packer.GetQvrDataContentFileName(data));
            }

            Console.WriteLine(new PackageBuilder(json).Build(data, description, output));
            return 0;
        }
        catch (Exception e)
        {
            // Exceptions of all kinds end here, so a calling script gets exit code 1 and a short
            // message.
            Console.WriteLine($"Can't pack '{data}': {e.Message}");
            return 1;
        }
    }

    private static int WrongOptions(string message)
    {
        Console.WriteLine($"{message} Usage: {Usage}");
        return 2;
    }
}
