using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Twinsight.Framework.Platform;

/// <summary>A value that the game's servers can set for each player.</summary>
/// <param name="key">The value's name on the servers.</param>
/// <param name="meaning">What the value does, for the developer panel.</param>
public abstract class RemoteValue(string key, string meaning)
{
    public string Key { get; } = key;

    public string Meaning { get; } = meaning;

    /// <summary>Returns the value in force as text.</summary>
    public abstract string GetText(IConfigController config);

    /// <summary>Returns the remote values that are static fields of a class.</summary>
    public static IEnumerable<RemoteValue> FindIn([DynamicallyAccessedMembers(DynamicallyAccessedMemberTypes.PublicFields)] Type type) =>
        type.GetFields().Select(static field => field.GetValue(null)).OfType<RemoteValue>();
}

/// <summary>A remote value that is read anew at each use, so that a change applies from the next use on.</summary>
/// <param name="default">The value if the servers have sent none.</param>
public sealed class RemoteValue<T>(string key, T @default, string meaning) : RemoteValue(key, meaning)
{
    public T Default { get; } = @default;

    public T Get(IConfigController config) => config.GetConfigValue(Key, Default);

    public override string GetText(IConfigController config) => Convert.ToString(Get(config), CultureInfo.InvariantCulture) ?? "";
}
