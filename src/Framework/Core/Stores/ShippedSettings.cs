using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Reads the settings that lie as JSON files in the folder "settings" beside the program.</summary>
public static class ShippedSettings
{
    /// <summary>The settings of that name. They are part of the installation, so a missing file is an error.</summary>
    public static T Read<T>(string name)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "settings", name + ".json");
        return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path), JsonFormat.Standard)
            ?? throw new InvalidDataException($"The settings file {path} is empty; install the program again.");
    }
}
