/*
 * Answers ConfigInit with one queued message whose config field holds JSON as a string, so it
 * needs parsing twice.
 */
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Hands over the game's remote parameters.</summary>
internal sealed class ConfigModule : NativeModule
{
    public ConfigModule(NativeSide side, PlatformSettings settings) =>
        Do("ConfigInit", () => side.Send("EConfigReceived", JsonSerializer.Serialize(new { config = settings.Config.ToJsonString() })));
}
