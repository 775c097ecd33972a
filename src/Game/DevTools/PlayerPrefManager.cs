using System.Globalization;

namespace Eightfold;

/// <summary>Collects small values that this device keeps, for developers to look at.</summary>
public sealed class PlayerPrefManager : SingletonMonoDontDestroy<PlayerPrefManager>
{
    public List<PlayerPrefData> ListKeys { get; } = [];

    /// <summary>Begins anew.</summary>
    public void Init() => ListKeys.Clear();

    /// <summary>Adds the value as it is now; one that isn't kept or is there already adds nothing.</summary>
    /// <param name="parts">They make the key, one after the other.</param>
    public void AddKey(TypeValue type, bool isSave, params object[] parts)
    {
        var key = GetKey(parts);
        if (key.Length == 0 || !World.Device.Settings.Has(key) || IsContainKey(key)) return;
        ListKeys.Add(new PlayerPrefData(key, ListKeys.Count, isSave, type, GetData(type, key)));
    }

    public bool IsContainKey(string key) => ListKeys.Exists(known => known.Key == key);

    public static string GetKey(params object[] parts) => string.Concat(parts);

    public static string GetData(TypeValue type, string key) => type switch
    {
        TypeValue.String => World.Device.Settings.Text(key),
        TypeValue.Float => World.Device.Settings.Float(key).ToString(CultureInfo.InvariantCulture),
        _ => World.Device.Settings.Int(key).ToString(CultureInfo.InvariantCulture),
    };
}

/// <param name="Id">In the order in which they were added.</param>
/// <param name="Data">The value as text.</param>
public sealed record PlayerPrefData(string Key, int Id, bool IsSave, TypeValue Type, string Data);

/// <summary>How a kept value is read.</summary>
public enum TypeValue { Int, Float, String }
