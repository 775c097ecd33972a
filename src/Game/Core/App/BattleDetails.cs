namespace Eightfold;

/// <summary>Optional visual details of battles: background layers of the map, damage numbers and blood.</summary>
public enum BattleDetail { MidLayer, FogLayer, Decoration, HpLostText, OnHitBlood, ExplosionBlood }

/// <summary>Settings of this device for optional battle details. All are shown by default.</summary>
public static class BattleDetails
{
    private const string SettingKey = "QualitySettings";
    private const string OffValue = "0";

    private static readonly bool[] Shown = new bool[Enum.GetValues<BattleDetail>().Length];

    /// <summary>The saved setting from which <see cref="Shown"/> was parsed.</summary>
    private static string? _parsedSetting;

    /// <summary>Whether a detail is shown. Fast enough to be called for every hit: the setting is parsed only after a change.</summary>
    public static bool IsShown(BattleDetail detail)
    {
        var saved = World.Device.Settings.GetText(SettingKey);
        if (!ReferenceEquals(saved, _parsedSetting))
        {
            _parsedSetting = saved;
            var values = saved.Split(';');
            for (var i = 0; i < Shown.Length; i++) Shown[i] = values.ElementAtOrDefault(i) != OffValue;
        }
        return Shown[(int)detail];
    }

    public static void Set(BattleDetail detail, bool isShown) => World.Device.Settings.Set(
        SettingKey, string.Join(';', Enum.GetValues<BattleDetail>().Select(each => (each == detail ? isShown : IsShown(each)) ? "1" : OffValue)));
}
