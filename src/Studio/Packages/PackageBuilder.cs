/*
 * Turns a JSON description and the data files it lists into one .qvr file. Categories and
 * resources are registered with the writer first, and only then is the output folder created and
 * the package written.
 */
using System.Text;
using Twinsight.Engine;

namespace Twinsight.Studio;

/// <summary>Builds a content package from a folder of data and its description.</summary>
public sealed class PackageBuilder(IJsonProvider jsonProvider)
{
    /// <summary>Writes the package to the output folder and returns its path.</summary>
    public string Build(string dataFolder, string descriptionFile, string outputFolder)
    {
        var content = jsonProvider.FromJson<QvrContentData>(File.ReadAllText(descriptionFile, Encoding.UTF8))
            ?? throw new IOException($"'{descriptionFile}' is empty.");
        var writer = new QVRPackageWriter(content.compress);
        foreach (var category in content.categories) writer.AddCategory(category.category, category.count);
        foreach (var resource in content.resources)
        {
            // Without its leading slash the path counts as relative to the data folder.
            string file = Files.Resolve(dataFolder, resource.path.TrimStart('/'))
                ?? throw new IOException($"'{resource.path}' is outside the data folder.");
            // The file is read only when the writer calls this delegate. Each delegate keeps the
            // path of its own loop pass.
            writer.AddResource(resource.name, () => File.ReadAllBytes(file));
        }

        Directory.CreateDirectory(outputFolder);
        string target = Files.Resolve(outputFolder, content.package_name + ".qvr")
            ?? throw new IOException($"'{content.package_name}' isn't a valid name for a package.");
        // A failure while writing leaves an earlier package intact, because the target name is
        // only taken by the move. The stream must be closed before that.
        string unfinished = target + ".tmp";
        using (var package = File.Create(unfinished)) writer.Write(package);
        File.Move(unfinished, target, overwrite: true);
        return target;
    }
}
