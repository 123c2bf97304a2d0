namespace Twinsight.Game;

/// <summary>Something that has an id among its kind.</summary>
public interface IUnique
{
    string Uid { get; }
}
