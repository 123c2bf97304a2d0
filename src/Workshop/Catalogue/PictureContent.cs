using System.Globalization;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;
using Twinsight.Workshop.Pieces;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Provides all files of the content server for the picture-pieces game, by their path. Each file is created when it is requested.</summary>
/// <remarks><c>paintpairs/0/NUMBER/level.bundle</c> is a picture. <c>levels_art.qvr</c> lists all pictures but the first, which the game adds itself.</remarks>
public sealed class PictureContent
{
    /// <summary>The name of the pictures' list among the lists that come with the program.</summary>
    public const string ListName = "LevelsArt";

    private const string Folder = "paintpairs/0/", FileName = "/level", Ending = ".bundle", Name = "levels_art";

    private readonly LevelBuilder _builder;
    private readonly Lazy<List<LevelSource>> _pictures;
    private readonly Lazy<string> _list;

    public PictureContent(string piecesFolder, LevelBuilder builder)
    {
        _builder = builder;
        _pictures = new(() => PictureList.Read(piecesFolder));
        // Created only once, because it requires reading every drawing and is needed twice: for the list and for its version.
        _list = new(() => JsonSerializer.Serialize(new { levels = _pictures.Value.Select(RecordOf).Skip(1) }, JsonFormat.Standard));
    }

    /// <summary>The paths of all files.</summary>
    public IEnumerable<string> Paths =>
    [
        .. ContentList.VersionFolders.SelectMany(
            folder => new[] { folder + Name + ContentList.PackageEnding, folder + Name + ContentList.PackageEnding + ContentList.VersionEnding }),
        .. _pictures.Value.Select((_, i) => PathOf(i + 1) + Ending),
    ];

    /// <summary>The path of the file that comes with the program: a new player's first picture.</summary>
    public string FirstPath => PathOf(1) + Ending;

    /// <summary>The game's list of pictures, as JSON.</summary>
    public string List => _list.Value;

    /// <summary>Returns the file at a path, or null if there is none. Can be called on several threads at the same time.</summary>
    /// <param name="stop">Cancels the work.</param>
    public byte[]? Read(string path, CancellationToken stop = default)
    {
        if (path.StartsWith(Folder, StringComparison.Ordinal) && path.EndsWith(FileName + Ending, StringComparison.Ordinal))
        {
            int number = Enumerable.Range(1, _pictures.Value.Count).FirstOrDefault(n => path == PathOf(n) + Ending);
            return number > 0 ? _builder.Bundle(_pictures.Value[number - 1], stop) : null;
        }
        return path[(path.LastIndexOf('/') + 1)..] switch
        {
            Name + ContentList.PackageEnding => ContentList.Pack(Name, List),
            Name + ContentList.PackageEnding + ContentList.VersionEnding => ContentList.Version(List),
            _ => null,
        };
    }

    private static object RecordOf(LevelSource picture, int index) =>
        new { url = "/" + PathOf(index + 1), v = BitConverter.ToInt32(Convert.FromHexString(LevelBuilder.Version(picture))) & int.MaxValue };

    private static string PathOf(int number) => Folder + number.ToString(CultureInfo.InvariantCulture) + FileName;
}
