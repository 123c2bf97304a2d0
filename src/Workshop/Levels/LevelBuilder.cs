using System.Security.Cryptography;
using System.Text;

namespace Twinsight.Workshop.Levels;

/// <summary>Turns a scene into the archive that the game loads, or takes it from a folder of earlier ones.</summary>
/// <param name="cacheFolder">Made when it is missing; anything in it may be deleted at any time.</param>
public sealed class LevelBuilder(string cacheFolder)
{
    /// <summary>The level's zip; the same scene and drawings always give the same bytes.</summary>
    public byte[] Build(LevelSource level)
    {
        // Made differences take time to choose, and use only what the drawn level has.
        string file = Path.Combine(cacheFolder, $"{level.Name}.{Key(level, Scene.Read(level with { Seed = 0 }))}.zip");
        if (File.Exists(file)) return File.ReadAllBytes(file);

        byte[] archive = LevelArchive.Write(Level.Paint(Scene.Read(level)));
        Directory.CreateDirectory(cacheFolder);
        foreach (string older in Directory.GetFiles(cacheFolder, $"{level.Name}.*.zip")) File.Delete(older);
        string beside = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        File.WriteAllBytes(beside, archive);
        File.Move(beside, file, true);
        return archive;
    }

    // Everything that the pictures depend on. This assembly's own id changes with its code.
    private static string Key(LevelSource level, Scene scene)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(LevelBuilder).Module.ModuleVersionId.ToByteArray());
        hash.AppendData(Encoding.UTF8.GetBytes(level.Hour));
        hash.AppendData(SHA256.HashData(File.ReadAllBytes(level.File)));
        foreach (string drawing in scene.Puts.Select(p => p.File).Distinct()) hash.AppendData(SHA256.HashData(File.ReadAllBytes(drawing)));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..16];
    }
}
