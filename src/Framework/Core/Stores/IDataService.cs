namespace Twinsight.Framework.Core;

/// <summary>The game's own small saved values, each under a text key.</summary>
public interface IDataService
{
    string GetString(string key, string defaultValue = "");

    void SetString(string key, string value);

    int GetInt(string key, int defaultValue = 0);

    void SetInt(string key, int value);

    int GetToken(string key, int defaultValue = 0);

    void SetToken(string key, int token);

    float GetFloat(string key, float defaultValue = 0);

    void SetFloat(string key, float value);

    bool GetBool(string key, bool defaultValue = false);

    void SetBool(string key, bool value);

    bool HasKey(string key);

    /// <summary>Deletes every saved value of the program, also those that others wrote.</summary>
    void DeleteAll();

    /// <summary>Writes the values to disk now.</summary>
    void Save();
}
