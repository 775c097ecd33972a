using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Numbers and texts by key, kept in one file. A value of another kind than asked for counts as missing.</summary>
public sealed class KeyValueStore
{
    private readonly string _path;
    private readonly Dictionary<string, JValue> _values;
    private bool _isChanged;

    public KeyValueStore(string path)
    {
        _path = path;
        try
        {
            _values = SafeFile.Read(path, Understand) ?? [];
        }
        catch (Exception error) when (error is DamagedFileException or UnauthorizedAccessException)
        {
            Log.Warning(error.Message);
            _values = [];
            IsHeld = true;
        }
    }

    /// <summary>Called before it is written, to keep what its values are worth nothing without.</summary>
    public Action? Saving { get; init; }

    /// <summary>Nothing is written, because what lies on the disk is damaged or belongs to something that is.</summary>
    public bool IsHeld { get; private set; }

    public int Int(string key, int missing = 0) =>
        Find(key) is { Type: JTokenType.Integer, Value: long and >= int.MinValue and <= int.MaxValue } value ? (int)value : missing;

    public float Float(string key, float missing = 0) =>
        Find(key) is { Type: JTokenType.Integer or JTokenType.Float } value && (float)value is var number && float.IsFinite(number)
            ? number
            : missing;

    public string Text(string key, string missing = "") => Find(key)?.Value as string ?? missing;

    public bool Has(string key) => Find(key) is not null;

    public void Set(string key, int value) => Set(key, new JValue((long)value));

    public void Set(string key, float value) => Set(key, new JValue((double)value));

    public void Set(string key, string value) => Set(key, new JValue(value));

    public void Clear()
    {
        _isChanged |= _values.Count > 0;
        _values.Clear();
    }

    public void Hold() => IsHeld = true;

    /// <summary>From now on it is written; what lies there is set aside.</summary>
    public void BeginAnew()
    {
        SafeFile.BeginAnew(_path);
        (IsHeld, _isChanged) = (false, true);
        Save();
    }

    /// <summary>Writes the changes to the disk now; the end of the program does it too.</summary>
    public void Save()
    {
        if (!_isChanged || IsHeld) return;
        try
        {
            Saving?.Invoke();
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(_values, Formatting.Indented)));
            _isChanged = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"settings are not saved: {error.Message}");
        }
    }

    private JValue? Find(string key) => _values.GetValueOrDefault(key);

    private void Set(string key, JValue value)
    {
        if (Find(key) is { } old && old.Type == value.Type && old.Equals(value)) return;
        _values[key] = value;
        _isChanged = true;
    }

    private static Dictionary<string, JValue>? Understand(byte[] file)
    {
        try
        {
            // A text that looks like a date stays a text.
            using var reader = new JsonTextReader(new StreamReader(new MemoryStream(file))) { DateParseHandling = DateParseHandling.None };
            return JObject.Load(reader).Properties()
                .Where(property => property.Value is JValue { Value: not null })
                .ToDictionary(property => property.Name, property => (JValue)property.Value);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
