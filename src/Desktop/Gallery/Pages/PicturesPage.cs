/*
 * Gives a page the common ground and puts nothing on it.
 */
using Twinsight.Engine;

namespace Twinsight.Desktop.Gallery.Pages;

internal static class PicturesPage { public static void Build(Node page) { Look.Begin(page); } }
