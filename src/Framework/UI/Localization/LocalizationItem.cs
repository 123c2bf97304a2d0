namespace Twinsight.Framework.UI.Localization;

/// <summary>One text of a language; two with the same key count as equal.</summary>
public sealed class LocalizationItem<T> : IEquatable<LocalizationItem<T>>
{
    public required string Key { get; init; }

    public required T Value { get; init; }

    public bool Equals(LocalizationItem<T>? other) => other != null && other.Key == Key;

    public override bool Equals(object? obj) => Equals(obj as LocalizationItem<T>);

    public override int GetHashCode() => Key.GetHashCode();
}
