using System.Globalization;
using System.Text.Json;

namespace Twinsight.Engine;

/// <summary>Small values that outlive the program: an int, a float or a text for each key.</summary>
/// <remarks>Changes reach the disk within a second, when the focus is lost and at the end.</remarks>
public sealed class Preferences
{
    private readonly string _file;
    private readonly Clock _clock;
    private readonly Workers _workers;
    private readonly Lock _writing = new();
    private readonly Dictionary<string, object> _values = [];
    private double _due = double.PositiveInfinity;
    private byte[]? _unwritten;

    internal Preferences(string file, Clock clock, Workers workers)
    {
        (_file, _clock, _workers) = (file, clock, workers);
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

    /// <summary>Writes changes to the disk before the call returns; a failure is logged and tried again with the next change.</summary>
    public void Save()
    {
        if (!double.IsPositiveInfinity(_due)) Collect();
        Store();
    }

    /// <summary>Writes what changed a while ago. A busy disk may take a quarter of a second for it, so no frame waits.</summary>
    internal void SaveWhenDue()
    {
        if (_clock.RealNow < _due) return;
        Collect();
        _workers.Run(Store);
    }

    private void Collect()
    {
        _due = double.PositiveInfinity;
        Interlocked.Exchange(ref _unwritten, Write());
    }

    /// <summary>Writes the latest state, unless that is done; on any thread.</summary>
    private void Store()
    {
        lock (_writing)
        {
            if (Interlocked.Exchange(ref _unwritten, null) is not { } content) return;
            try
            {
                Files.Replace(_file, content);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The preferences could not be written to '{_file}'; the old ones stay there.", e);
            }
        }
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
