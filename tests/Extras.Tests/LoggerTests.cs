/*
 * Checks that StringBuilderLog puts errors before the other entries, which keep their order, that
 * Log drops the type Warning although LogWarning keeps its text, and that an undefined type
 * throws.
 */
namespace Twinsight.Extras.Tests;

[ELog("[tests]", "[more]")]
public sealed class LoggerTests
{
    [Fact]
    public void The_log_in_memory_lists_errors_first()
    {
        var log = new StringBuilderLog();
        log.LogWarning("careful");
        log.LogError("broken");
        log.Log("dropped", LogType.Warning);
        log.Log("assertion", LogType.Assert);
        Assert.Equal(["broken", "careful", "assertion"], log.GetLog().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries));
        Assert.Throws<ArgumentOutOfRangeException>(() => log.Log("", (LogType)9));
    }
}
