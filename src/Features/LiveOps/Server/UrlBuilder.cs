namespace Twinsight.LiveOps;

/// <summary>Adds query parameters to an address.</summary>
public sealed class UrlBuilder(string url)
{
    private bool _hasParameters;

    public string Url { get; private set; } = url;

    /// <summary>Adds a parameter, unless its value is empty.</summary>
    public UrlBuilder AddParameter(string key, string? value)
    {
        if (string.IsNullOrEmpty(key) || string.IsNullOrEmpty(value)) return this;
        Url += $"{(_hasParameters ? '&' : '?')}{key}={value}";
        _hasParameters = true;
        return this;
    }

    public override string ToString() => Url;
}
