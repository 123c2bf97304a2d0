namespace Twinsight.Framework.UI.Themes;

/// <summary>An entry that is found by its key.</summary>
public interface IKeyElement
{
    string Key { get; }
}
