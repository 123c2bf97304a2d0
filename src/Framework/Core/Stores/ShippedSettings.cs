using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Reads settings that are installed with the program, as JSON files in the folder "settings".</summary>
public static class ShippedSettings
{
    /// <summary>Reads the settings file with this name. Throws if the file is missing, because it is part of the installation.</summary>
    public static T Read<T>(string name)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "settings", name + ".json");
        return JsonSerializer.Deserialize<T>(File.ReadAllBytes(path), JsonFormat.Standard)
            ?? throw new InvalidDataException($"The settings file {path} is empty; install the program again.");
    }
}
