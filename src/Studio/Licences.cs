/*
 * Collects the names, owners and licence texts of a list of libraries in one text file. Write
 * reads all package folders before it touches the output, so a missing or malformed package leaves
 * an existing file as it was. It then lists one line per library, followed by each distinct text
 * once under the names of the libraries that share it. Read takes the facts from the .nuspec file
 * and the texts from files beside it.
 */
using System.Text;
using System.Xml.Linq;
using Files = Twinsight.Engine.Files;

namespace Twinsight.Studio;

/// <summary>Writes the licences of all libraries to one text, with their owners and without repeating equal licences.</summary>
public static class Licences
{
    public const string Help = """
        licences <file> <packages> <name/version> ...
                                               write the licences of all libraries into one text file
        """;

    private sealed record Package(string Name, string Licence, string Owner, string[] Texts);

    /// <param name="packages">The folder in which the computer stores downloaded packages.</param>
    public static int Write(string file, string packages, IReadOnlyList<string> names)
    {
        // Package folders have lower-case names, so "Some.Library/1.2.0" must be looked up as
        // "some.library/1.2.0" where the file system distinguishes case.
        Package[] libraries = [.. names.Select(name => Read(Path.Combine(packages, name.ToLowerInvariant())))];
        var text = new StringBuilder("Twinsight is put together with these libraries:\n\n");
        foreach (var package in libraries) text.Append($"{package.Name}: {package.Licence}, {package.Owner}\n");
        // Many libraries have the same licence text, and some only name a licence whose text another library includes.
        foreach (var same in libraries.SelectMany(static package => package.Texts.Select(text => (package.Name, Text: text))).GroupBy(static part => part.Text))
            text.Append($"\n\n{new string('=', 80)}\n{string.Join(", ", same.Select(static part => part.Name))}\n{new string('=', 80)}\n\n{same.Key}\n");
        Files.Replace(file, Encoding.UTF8.GetBytes(text.ToString()));
        return 0;
    }

    private static Package Read(string folder)
    {
        string file = Directory.GetFiles(folder, "*.nuspec").FirstOrDefault()
            ?? throw new InvalidDataException($"'{folder}' isn't a package: it has no .nuspec file.");
        // Local names are compared because the XML namespace varies between .nuspec schemas. A
        // missing element gives an empty sequence here, not an exception.
        var about = XDocument.Load(file).Root!.Elements().First().Elements()
            .ToLookup(static element => element.Name.LocalName, static element => element.Value.Trim());
        // Equal line endings and trimmed ends let the same text from two packages fall into one
        // group.
        string[] texts =
        [
            .. Directory.GetFiles(folder)
                .Where(static path => Path.GetFileName(path).ToUpperInvariant() is var name
                    && (name.StartsWith("LICENSE", StringComparison.Ordinal) || name.StartsWith("THIRD-PARTY", StringComparison.Ordinal)))
                .Order(StringComparer.Ordinal).Select(static path => File.ReadAllText(path).ReplaceLineEndings("\n").Trim()),
        ];
        return new Package($"{about["id"].First()} {about["version"].First()}",
            about["license"].FirstOrDefault(static licence => !licence.StartsWith("LICENSE", StringComparison.Ordinal)) ?? "its own licence, see below",
            about["copyright"].Append(about["authors"].First()).First(static owner => owner.Length > 0), texts);
    }
}
