/*
 * Checks, draws and packs pictures of the picture-pieces game. Run picks the command by the shape
 * of its arguments, and the helpers read a source into a scene, paint it, and then check it or
 * write images from it. Check relies on ProblemReport to go on after a picture that can't be
 * painted, whereas the other commands stop at the first error, which Run turns into a message and
 * exit code 1.
 */
using Twinsight.Workshop.Pieces;

namespace Twinsight.Studio;

/// <summary>The commands for developers who draw pictures for the picture-pieces game.</summary>
public static class PiecesCommand
{
    public const string Help = """
        pieces check [picture]...              report broken rules in these pictures; without a name, in all pictures
        pieces look <picture>...               check pictures, and draw them finished, step by step and in pieces
        pieces crop <picture> x y w h [zoom]   draw one part of the finished picture, for a close look
        pieces pack <picture> <file.bundle>    write the file that the game loads
        pieces sheet <file.png>                draw an overview of all pictures
        """;

    /// <summary>Runs a command and returns its exit code; null if there is no such command or its arguments are wrong.</summary>
    public static int? Run(string[] args)
    {
        try
        {
            switch (args)
            {
                // No names give an empty array, which stands for all pictures, as in DrawOverview.
                case ["check", .. var names]: return Check(names, false);
                // The discard demands at least one name, so a bare "look" returns null instead of
                // drawing everything.
                case ["look", _, ..]: return Check(args[1..], true);
                // The zoom is optional and defaults to 1. Text that isn't a number raises a
                // FormatException, which gives exit code 1 and not null.
                case ["crop", var name, var x, var y, var width, var height, .. var zoom]:
                    return Crop(name, SKRectI.Create(int.Parse(x), int.Parse(y), int.Parse(width), int.Parse(height)),
                        zoom is [var times, ..] ? float.Parse(times) : 1);
                case ["pack", var name, var file]:
                    File.WriteAllBytes(file, ArtFolder.CreateBuilder().Bundle(ArtFolder.Pieces([name])[0]));
                    return 0;
                case ["sheet", var file]: return DrawOverview(file);
                default: return null;
            }
        }
        catch (Exception e) when (e is InvalidDataException or IOException or FormatException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>
    /// An InvalidDataException from reading or painting becomes a complaint about that picture, and
    /// the next one is still checked.
    /// </summary>
    private static int Check(string[] names, bool write) => ProblemReport.CheckAll(ArtFolder.Pieces(names), source =>
    {
        var scene = Scene.Read(source);
        var picture = PiecePicture.Paint(scene);
        // The images are written before the rules are checked, so a picture that breaks rules can
        // still be looked at.
        if (write)
        {
            ArtCommand.Write(ComposeFinished(picture), ArtCommand.OutputFile(source.Name));
            ArtCommand.Write(PiecesSheet.DrawSteps(picture), ArtCommand.OutputFile(source.Name + "-steps"));
            ArtCommand.Write(PiecesSheet.DrawDeck(picture), ArtCommand.OutputFile(source.Name + "-pieces"));
        }
        int pieces = picture.Groups().Sum(group => group.children.Count(PiecePicture.IsPiece));
        return ($"{source.Name}: {pieces} pieces in {picture.Groups().Count()} steps", [.. PieceRules.Check(picture), .. PieceRules.CheckDrawings(scene)]);
    }) == 0 ? 0 : 1;

    /// <summary>
    /// Leaves out everything under a line drawing and the nodes whose effect says they are gone at
    /// the end. A node without an effect stays.
    /// </summary>
    private static SKBitmap ComposeFinished(PiecePicture picture) =>
        picture.Compose((node, parent) => !PiecePicture.IsLines(parent) && node.effect is not { gone: true });

    private static int Crop(string name, SKRectI area, float zoom)
    {
        using var whole = ComposeFinished(PiecePicture.Paint(Scene.Read(ArtFolder.Pieces([name])[0])));
        // An area that reaches over the edge is cut down to the canvas. One that lies wholly
        // outside becomes empty, and then ExtractSubset returns false.
        area.Intersect(PiecePicture.Canvas);
        using var part = new SKBitmap();
        if (!whole.ExtractSubset(part, area))
            throw new InvalidDataException($"this part is outside the picture, which is {PiecePicture.Canvas.Width} x {PiecePicture.Canvas.Height}");
        // Sizes are rounded down to whole pixels: a part of 25 x 15 at zoom 1.5 becomes 37 x 22.
        return ArtCommand.Write(part.Resize(new SKImageInfo((int)(part.Width * zoom), (int)(part.Height * zoom)),
            new SKSamplingOptions(SKCubicResampler.Mitchell)), ArtCommand.OutputFile("crop"));
    }

    private static int DrawOverview(string file)
    {
        // Each picture is painted only when the sheet calls its delegate. Chunk puts six into a
        // row, with the rest in the last one.
        var prints = ArtFolder.Pieces([]).Select(source => new LabelledPicture(source.Name, () => ComposeFinished(PiecePicture.Paint(Scene.Read(source)))));
        return ArtCommand.Write(new ContactSheet(300, 420).Paint([.. prints.Chunk(6)]), file);
    }
}
