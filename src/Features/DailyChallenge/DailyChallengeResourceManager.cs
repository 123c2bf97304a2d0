using System.Globalization;

namespace Twinsight.DailyChallenge;

/// <summary>Has the pictures of the twelve cups. They lie in a package that comes with the program and is copied into the player's data once.</summary>
public sealed class DailyChallengeResourceManager
{
    /// <summary>Where the package lies, among what came with the program as in the data folder.</summary>
    public const string CupsImagePath = "Quorvane/dailychallenge/DailyChallengeCups.qvr";

    private readonly QvrResourceManager _packages = new();
    private readonly Dictionary<int, Texture> _cups = [];
    private readonly string _package = Path.Combine(App.Current.Files.DataFolder, CupsImagePath);

    /// <summary>The name of a month's cup in the package.</summary>
    /// <param name="monthNum">From 1.</param>
    /// <param name="isLarge">Whether it is for a whole screen.</param>
    public static string GetQvrCupsName(int monthNum, bool isLarge) =>
        string.Create(CultureInfo.InvariantCulture, $"{(isLarge ? "Cups1024" : "Cups")}/daily_challenge_cup_{monthNum}");

    /// <summary>The cup of a month, from 1; null when the package is missing or damaged.</summary>
    public Texture? LoadQvrCupSprite(int monthNum)
    {
        if (_cups.TryGetValue(monthNum, out var known)) return known;
        if (Load(GetQvrCupsName(monthNum, isLarge: false)) is not { } cup) return null;
        // While the rest of the calendar is being built.
        App.Current.Workers.Run(cup.PrepareSmaller);
        return _cups[monthNum] = cup;
    }

    /// <summary>The same cup for a whole screen; nobody keeps it.</summary>
    public Texture? LoadLargeQvrCupSprite(int monthNum) => Load(GetQvrCupsName(monthNum, isLarge: true));

    /// <summary>Copies the package, if it is not there yet. What fails now is tried again at the next start.</summary>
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
                Log.Error($"The cups could not be copied to {_package}; the daily challenge does without their pictures until the next start.", e);
            }
        });
    }

    private Texture? Load(string name)
    {
        if (_packages.GetResourceBytes(_package, name) is { Length: > PVRImage.MetaDataOffset } bytes
            && new PVRImage(bytes) is var image && image.IsValidTextureFormat())
            return Texture.MakeWhenDrawn((int)image.Width, (int)image.Height, () => image.LoadIntoTexture().Image, SpriteExtensions.FeaturePixels);
        Log.Error($"There is no '{name}' in {_package}; its place stays empty.");
        return null;
    }
}
