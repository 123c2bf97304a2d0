using System.Buffers;
using System.Globalization;
using System.IO.Hashing;
using System.Text;
using System.Text.Json;

namespace Twinsight.Engine;

/// <summary>Small values that are kept between runs: an int, a float or a text for each key.</summary>
/// <remarks>Changes are saved within a tenth of a second, when the window loses the focus, and at the end.</remarks>
public sealed class Preferences
{
    private const string DigestName = "#:digest";

    private readonly string _file;
    private readonly Clock _clock;
    private readonly Saves _saves;
    private readonly Dictionary<string, object> _values;

    // Reused for every save: after thousands of levels the values take about a megabyte, and they are saved with every difference found.
    private readonly ArrayBufferWriter<byte> _encoded = new();
    private double _due = double.PositiveInfinity;
    private bool _isChanged;

    internal Preferences(string file, Clock clock, Saves saves)
    {
        (_file, _clock, _saves) = (file, clock, saves);
        _values = saves.Read(file, Parse) ?? [];
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public int GetInt(string key, int otherwise = 0) => _values.GetValueOrDefault(key) is int value ? value : otherwise;

    public float GetFloat(string key, float otherwise = 0) => _values.GetValueOrDefault(key) is float value ? value : otherwise;

    public string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key) as string ?? otherwise;

    /// <param name="canWait">
    /// Whether the value can wait until another change is saved or the window loses the focus. For values that change all the time and may be
    /// lost in a crash.
    /// </param>
    public void SetInt(string key, int value, bool canWait = false) => Set(key, value, canWait);

    public void SetFloat(string key, float value) => Set(key, value);

    public void SetText(string key, string value) => Set(key, value);

    public void Delete(string key)
    {
        if (_values.Remove(key)) MarkChanged();
    }

    public void DeleteAll()
    {
        _values.Clear();
        MarkChanged();
    }

    /// <summary>Saves all changes now, without waiting for the disk.</summary>
    public void Save()
    {
        if (!_isChanged) return;
        (_isChanged, _due) = (false, double.PositiveInfinity);
        _saves.Write(_file, Encode());
    }

    /// <summary>Saves the changes when they are due.</summary>
    internal void SaveWhenDue()
    {
        if (_clock.RealNow >= _due) Save();
    }

    private void Set(string key, object value, bool canWait = false)
    {
        if (_values.TryGetValue(key, out var old) && old.Equals(value)) return;
        _values[key] = value;
        MarkChanged(canWait);
    }

    private void MarkChanged(bool canWait = false)
    {
        _isChanged = true;
        if (!canWait) _due = Math.Min(_due, _clock.RealNow + 0.1);
    }

    // Example: {"i:coins":250}. The letter before the key gives the type, since JSON has only one kind of number. The last entry is a checksum
    // of the text before it; to edit the file by hand, remove that entry.
    private byte[] Encode()
    {
        _encoded.ResetWrittenCount();
        using var json = new Utf8JsonWriter(_encoded, new JsonWriterOptions { Indented = true, NewLine = "\n", SkipValidation = true });
        Span<char> room = stackalloc char[256];
        json.WriteStartObject();
        foreach (var (key, value) in _values)
        {
            var name = key.Length + 2 <= room.Length ? room[..(key.Length + 2)] : new char[key.Length + 2];
            key.CopyTo(name[2..]);
            (name[0], name[1]) = (value is int ? 'i' : value is float ? 'f' : 't', ':');
            if (value is int whole) json.WriteNumber(name, whole);
            else if (value is float number) json.WriteString(name, number.ToString("R", CultureInfo.InvariantCulture));
            else json.WriteString(name, (string)value);
        }
        json.Flush();
        json.WriteString(DigestName, DigestOf(_encoded.WrittenSpan));
        json.WriteEndObject();
        json.Flush();
        return _encoded.WrittenSpan.ToArray();
    }

    private static Dictionary<string, object>? Parse(byte[] content)
    {
        int end = content.AsSpan().LastIndexOf(Encoding.UTF8.GetBytes($"\"{DigestName}\""));
        string? digest = end < 0 ? null : DigestOf(content.AsSpan(0, end).TrimEnd(", \n"u8));
        try
        {
            var values = new Dictionary<string, object>();
            using var json = JsonDocument.Parse(content, new JsonDocumentOptions { AllowTrailingCommas = true });
            foreach (var entry in json.RootElement.EnumerateObject())
            {
                if (entry.Name == DigestName)
                {
                    if (entry.Value.GetString() != digest) return null;
                    continue;
                }
                var key = entry.Name[2..];
                values[key] = entry.Name[0] switch
                {
                    'i' => entry.Value.GetInt32(),
                    'f' => float.Parse(entry.Value.GetString() ?? "0", CultureInfo.InvariantCulture),
                    _ => entry.Value.GetString() ?? "",
                };
            }
            return values;
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    private static string DigestOf(ReadOnlySpan<byte> text) => Convert.ToHexStringLower(XxHash64.Hash(text));
}
