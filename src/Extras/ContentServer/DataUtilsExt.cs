namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Takes the paths of content apart.</summary>
public static class DataUtilsExt
{
    extension(DataUtils)
    {
        /// <summary>The tail of the path that begins at the first "Assets/", which must be there.</summary>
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
