using System.Numerics;
using SkiaSharp;
using Twinsight.Desktop.Gallery;
using Twinsight.Engine;

// Draws a gallery page without a window: --shot PAGE --out FILE.png [--size WxH]
string? Option(string name) => Array.IndexOf(args, name) is var i and >= 0 && i + 1 < args.Length ? args[i + 1] : null;
if (Option("--shot") is not { } wanted || Option("--out") is not { } file)
{
    foreach (var known in GalleryPages.All) Console.WriteLine(known.Name);
    return 2;
}
var size = (Option("--size") ?? "1280x960").Split('x').Select(float.Parse).ToArray();
using var game = new Headless(new Vector2(size[0], size[1]));
var canvas = new Node("Gallery");
canvas.Add(new Canvas());
GalleryPages.All.First(p => p.Name == wanted).Build(new Node(wanted, canvas).Stretch());
game.StepSeconds(1);
using var picture = game.Picture();
using var stream = File.Create(file);
picture.Encode(stream, SKEncodedImageFormat.Png, 100);
return 0;
