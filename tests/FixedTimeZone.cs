using System.Runtime.CompilerServices;

namespace Twinsight.Tests;

/// <summary>Lets days begin and end at the same moment on every computer.</summary>
internal static class FixedTimeZone
{
    [ModuleInitializer]
    internal static void Choose() => Environment.SetEnvironmentVariable("TZ", "UTC");
}
