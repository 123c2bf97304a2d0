using System.Globalization;
using System.Text.Json;

namespace Twinsight.Engine;

/// <summary>Small values that outlive the program: an int, a float or a text for each key.</summary>
/// <remarks>Changes reach the disk within a second, when the focus is lost and at the end.</remarks>
public sealed class Preferences
{
    private readonly string _file;
    private readonly Clock _clock;
    private readonly Dictionary<string, object> _values = [];
    private double _due = double.PositiveInfinity;

    internal Preferences(string file, Clock clock)
    {
        _file = file;
        _clock = clock;
        Read();
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int otherwise = 0) => _values.GetValueOrDefault(key) is int value ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) => _values.GetValueOrDefault(key) is float value ? value : otherwise;

    public string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key) as string ?? otherwise;

    public void SetInt(string key, int value) => Set(key, value);

    public void SetFloat(string key, float value) => Set(key, value);

    public void SetText(string key, string value) => Set(key, value);

    public void Delete(string key)
    {
        if (_values.Remove(key)) Touch();
    }

    public void DeleteAll()
    {
        _values.Clear();
        Touch();
    }

    /// <summary>Writes changes to the disk now; a failure is logged and tried again with the next change.</summary>
    public void Save()
    {
        if (double.IsPositiveInfinity(_due)) return;
        _due = double.PositiveInfinity;
        try
        {
            Files.Replace(_file, Write());
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written to '{_file}'; the old ones stay there.", e);
        }
    }

    internal void SaveWhenDue()
    {
        if (_clock.RealNow >= _due) Save();
    }

    private void Set(string key, object value)
    {
        if (_values.TryGetValue(key, out var old) && old.Equals(value)) return;
        _values[key] = value;
        Touch();
    }

    private void Touch()
    {
        if (double.IsPositiveInfinity(_due)) _due = _clock.RealNow + 0.5;
    }

    // {"i:coins":250} - the letter before the key says what the value is, since JSON knows only one kind of number.
    private byte[] Write()
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in _values)
            {
                if (value is int whole) json.WriteNumber("i:" + key, whole);
                else if (value is float number) json.WriteString("f:" + key, number.ToString("R", CultureInfo.InvariantCulture));
                else json.WriteString("t:" + key, (string)value);
            }
            json.WriteEndObject();
        }
        return stream.ToArray();
    }

    private void KeepBroken()
    {
        try
        {
            File.Copy(_file, _file + ".broken", overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{_file}' could not be kept either; the next change replaces it.", e);
        }
    }

    private void Read()
    {
        if (!File.Exists(_file)) return;
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(_file));
            foreach (var entry in json.RootElement.EnumerateObject())
            {
                var key = entry.Name[2..];
                _values[key] = entry.Name[0] switch
                {
                    'i' => entry.Value.GetInt32(),
                    'f' => float.Parse(entry.Value.GetString() ?? "0", CultureInfo.InvariantCulture),
                    _ => entry.Value.GetString() ?? "",
                };
            }
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException or FormatException or InvalidOperationException or ArgumentException)
        {
            _values.Clear();
            Log.Error($"The preferences in '{_file}' can't be read; the program begins with none and keeps the file as '.broken'.", e);
            KeepBroken();
        }
    }
}
