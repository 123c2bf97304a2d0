/*
 * Builds a temporary art root with one level folder, "meadow", so that tests can run the real
 * level code on real files. The constructor writes the scene, the ground drawing and a ball; the
 * Write methods replace these files afterwards. Level searches the root anew at each call, and
 * Dispose deletes the whole tree.
 */
namespace Twinsight.Workshop.Tests.Levels;

/// <summary>A folder with a small scene: a plain background, and a ball whose colour can be changed.</summary>
internal sealed class SceneFolder : IDisposable
{
    public const string Ground = """<put o="ground" form="0"/>""";

    public string Root { get; } = Directory.CreateTempSubdirectory("twinsight-art").FullName;

    public string SceneFile => Path.Combine(Root, "meadow", "scene.xml");

    public SceneFolder(string scene)
    {
        Directory.CreateDirectory(Path.Combine(Root, "meadow"));
        WriteScene(scene);
        WriteDrawing("ground",
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 -50 1600 1000"><rect y="-50" width="1600" height="1000" fill="#a9b765"/></svg>""");
        WriteBall("#d24a3c");
    }

    public void WriteScene(string scene) => File.WriteAllText(SceneFile, scene);

    /// <summary>
    /// The circle's centre is 50 above the origin and its radius is 50, so a put's x and y give the
    /// point on which the ball stands.
    /// </summary>
    public void WriteBall(string colour) => WriteDrawing("ball",
        $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><circle cy="-50" r="50" fill="var(--ball,{colour})"/></svg>""");

    public void WriteDrawing(string name, string svg) => File.WriteAllText(Path.Combine(Root, "meadow", name + ".svg"), svg);

    public LevelSource Level(string name = "meadow") => LevelSource.All(Root).Single(l => l.Name == name);

    public void Dispose() => Directory.Delete(Root, true);
}
