using System.Globalization;

namespace Twinsight.DailyChallenge;

/// <summary>Loads the pictures of the twelve cups from a package that comes with the program and is copied to the data folder once.</summary>
public sealed class DailyChallengeResourceManager
{
    /// <summary>The path of the package, both in the program's folder and in the data folder.</summary>
    public const string CupsImagePath = "Quorvane/dailychallenge/DailyChallengeCups.qvr";

    private readonly QvrResourceManager _packages = new();
    private readonly Dictionary<int, Texture> _cups = [];
    private readonly string _package = Path.Combine(App.Current.Files.DataFolder, CupsImagePath);

    /// <summary>Returns the name of a month's cup in the package.</summary>
    /// <param name="monthNum">The month, from 1 to 12.</param>
    /// <param name="isLarge">Whether to use the large picture, for a full-screen window.</param>
    public static string GetQvrCupsName(int monthNum, bool isLarge) =>
        string.Create(CultureInfo.InvariantCulture, $"{(isLarge ? "Cups1024" : "Cups")}/daily_challenge_cup_{monthNum}");

    /// <summary>Returns the cup of a month (1 to 12), or null when the package is missing or damaged.</summary>
    public Texture? LoadQvrCupSprite(int monthNum)
    {
        if (_cups.TryGetValue(monthNum, out var known)) return known;
        if (Load(GetQvrCupsName(monthNum, isLarge: false)) is not { } cup) return null;
        // Scale the picture down on a worker thread while the rest of the calendar is being built.
        App.Current.Workers.Run(cup.CreateMipmaps);
        return _cups[monthNum] = cup;
    }

    /// <summary>Loads the large picture of a month's cup. It is not cached; the caller disposes it.</summary>
    public Texture? LoadLargeQvrCupSprite(int monthNum) => Load(GetQvrCupsName(monthNum, isLarge: true));

    /// <summary>Copies the package to the data folder if it is missing there. A failed copy is repeated at the next start.</summary>
    public void PreloadCupSprite()
    {
        if (File.Exists(_package)) return;
        string packaged = Path.Combine(App.Current.Files.PackagedFolder, CupsImagePath);
        App.Current.Workers.Run(() =>
        {
            try
            {
                Files.Replace(_package, File.ReadAllBytes(packaged));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The cups could not be copied to {_package}; the daily challenge has no pictures of them until the next start.", e);
            }
        });
    }

    private Texture? Load(string name)
    {
        if (_packages.GetResourceBytes(_package, name) is { Length: > PVRImage.MetaDataOffset } bytes
            && new PVRImage(bytes) is var image && image.IsValidTextureFormat())
            return Texture.CreateWhenDrawn((int)image.Width, (int)image.Height, () => image.LoadIntoTexture().Image, SpriteExtensions.FeaturePixels);
        Log.Error($"The picture '{name}' is missing in {_package}; nothing is shown in its place.");
        return null;
    }
}
