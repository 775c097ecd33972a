using System.Globalization;

namespace Eightfold;

/// <summary>Collects entries of the device's settings, so that developers can inspect them.</summary>
public sealed class PlayerPrefManager : PersistentSingleton<PlayerPrefManager>
{
    public List<SettingEntry> Entries { get; } = [];

    /// <summary>Removes all entries.</summary>
    public void Clear() => Entries.Clear();

    /// <summary>Adds a setting with its current value. Does nothing if the setting doesn't exist or was already added.</summary>
    /// <param name="keyParts">Parts that are joined to form the key.</param>
    public void AddKey(SettingType type, bool isSave, params object[] keyParts)
    {
        var key = GetKey(keyParts);
        if (key.Length == 0 || !World.Device.Settings.Has(key) || HasKey(key)) return;
        Entries.Add(new SettingEntry(key, Entries.Count, isSave, type, GetValueText(type, key)));
    }

    public bool HasKey(string key) => Entries.Exists(entry => entry.Key == key);

    public static string GetKey(params object[] keyParts) => string.Concat(keyParts);

    public static string GetValueText(SettingType type, string key) => type switch
    {
        SettingType.String => World.Device.Settings.GetText(key),
        SettingType.Float => World.Device.Settings.GetFloat(key).ToString(CultureInfo.InvariantCulture),
        _ => World.Device.Settings.GetInt(key).ToString(CultureInfo.InvariantCulture),
    };
}

/// <param name="Id">Position in the order of adding.</param>
/// <param name="IsSave">Flag given by the caller. It has no effect.</param>
/// <param name="ValueText">The value as text.</param>
public sealed record SettingEntry(string Key, int Id, bool IsSave, SettingType Type, string ValueText);

/// <summary>Type of a setting.</summary>
public enum SettingType { Int, Float, String }
