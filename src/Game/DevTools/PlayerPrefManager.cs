using System.Globalization;

namespace Eightfold;

/// <summary>Collects entries of the device's settings, so that developers can inspect them.</summary>
public sealed class PlayerPrefManager : SingletonMonoDontDestroy<PlayerPrefManager>
{
    public List<PlayerPrefData> ListKeys { get; } = [];

    /// <summary>Removes all entries.</summary>
    public void Init() => ListKeys.Clear();

    /// <summary>Adds a setting with its current value. Does nothing if the setting doesn't exist or was already added.</summary>
    /// <param name="keyParts">Joined to form the key.</param>
    public void AddKey(TypeValue type, bool isSave, params object[] keyParts)
    {
        var key = GetKey(keyParts);
        if (key.Length == 0 || !World.Device.Settings.Has(key) || IsContainKey(key)) return;
        ListKeys.Add(new PlayerPrefData(key, ListKeys.Count, isSave, type, GetData(type, key)));
    }

    public bool IsContainKey(string key) => ListKeys.Exists(entry => entry.Key == key);

    public static string GetKey(params object[] keyParts) => string.Concat(keyParts);

    public static string GetData(TypeValue type, string key) => type switch
    {
        TypeValue.String => World.Device.Settings.Text(key),
        TypeValue.Float => World.Device.Settings.Float(key).ToString(CultureInfo.InvariantCulture),
        _ => World.Device.Settings.Int(key).ToString(CultureInfo.InvariantCulture),
    };
}

/// <param name="Id">Position in the order of adding.</param>
/// <param name="Data">The value as text.</param>
public sealed record PlayerPrefData(string Key, int Id, bool IsSave, TypeValue Type, string Data);

/// <summary>Type of a setting.</summary>
public enum TypeValue { Int, Float, String }
