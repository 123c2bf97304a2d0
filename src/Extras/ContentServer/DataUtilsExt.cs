namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Splits the paths of content files.</summary>
public static class DataUtilsExt
{
    extension(DataUtils)
    {
        /// <summary>Returns the part of the path from the first "Assets/" on, which the path must contain.</summary>
        public static string ToAssetsPath(string path) => path[path.IndexOf("Assets/", StringComparison.Ordinal)..];

        /// <summary>Splits a path at its last "/".</summary>
        public static (string Folder, string FileName) SeparatePath(string path)
        {
            if (path.Length <= 1) return ("", "");
            int slash = path.LastIndexOf('/');
            return (path[..slash], path[(slash + 1)..]);
        }

        public static string FileName(string path) => path.Length <= 1 ? "" : path[(path.LastIndexOf('/') + 1)..];
    }
}
