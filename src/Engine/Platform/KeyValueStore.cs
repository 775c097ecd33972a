using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Eightfold.Engine;

/// <summary>Numbers and texts by key, stored in one file. A value of another type than requested counts as missing.</summary>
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
            _values = SafeFile.Read(path, Parse) ?? [];
        }
        catch (Exception error) when (error is DamagedFileException or UnauthorizedAccessException)
        {
            Log.Warning(error.Message);
            _values = [];
            IsSavingSuspended = true;
        }
    }

    /// <summary>Called before the file is written, to save other data that its values depend on, such as their encryption key.</summary>
    public Action? BeforeSave { get; init; }

    /// <summary>Whether saving is suspended, because the file or other data that it depends on is damaged.</summary>
    public bool IsSavingSuspended { get; private set; }

    public int GetInt(string key, int defaultValue = 0) =>
        Find(key) is { Type: JTokenType.Integer, Value: long and >= int.MinValue and <= int.MaxValue } value ? (int)value : defaultValue;

    public float GetFloat(string key, float defaultValue = 0) =>
        Find(key) is { Type: JTokenType.Integer or JTokenType.Float } value && (float)value is var number && float.IsFinite(number)
            ? number
            : defaultValue;

    public string GetText(string key, string defaultValue = "") => Find(key)?.Value as string ?? defaultValue;

    public bool Has(string key) => Find(key) is not null;

    public void Set(string key, int value) => Set(key, new JValue((long)value));

    public void Set(string key, float value) => Set(key, new JValue((double)value));

    public void Set(string key, string value) => Set(key, new JValue(value));

    public void Clear()
    {
        _isChanged |= _values.Count > 0;
        _values.Clear();
    }

    public void SuspendSaving() => IsSavingSuspended = true;

    /// <summary>Resumes saving. The existing file is moved aside.</summary>
    public void StartOver()
    {
        SafeFile.MoveAside(_path);
        (IsSavingSuspended, _isChanged) = (false, true);
        Save();
    }

    /// <summary>Saves the changes now. This also happens at the end of the program.</summary>
    public void Save()
    {
        if (!_isChanged || IsSavingSuspended) return;
        try
        {
            BeforeSave?.Invoke();
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(_values, Formatting.Indented)));
            _isChanged = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"the settings can't be saved: {error.Message}");
        }
    }

    private JValue? Find(string key) => _values.GetValueOrDefault(key);

    private void Set(string key, JValue value)
    {
        if (Find(key) is { } old && old.Type == value.Type && old.Equals(value)) return;
        _values[key] = value;
        _isChanged = true;
    }

    private static Dictionary<string, JValue>? Parse(byte[] file)
    {
        try
        {
            // Keeps texts that look like dates as texts.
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
