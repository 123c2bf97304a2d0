namespace Twinsight.Framework.Core;

/// <summary>Saved values that can also be reached by the full path of their file.</summary>
public interface IPathDataProvider : IDataProvider
{
    void SetValueByFullPath<T>(string fullPath, T value);

    T GetValueByFullPath<T>(string fullPath, T defaultValue);
}
