namespace Twinsight.Framework.Core;

/// <summary>Finds the part of the screen that nothing covers.</summary>
public interface ISafeAreaDetector
{
    /// <summary>In pixels, from the lower left.</summary>
    Box SafeArea();
}
