namespace Eightfold;

/// <summary>What can be left out of battles, for slower machines and for other tastes.</summary>
public enum BattleDetail { MidLayer, FogLayer, Decoration, HpLostText, OnHitBlood, ExplosionBlood }

/// <summary>Which details this device shows: all that aren't switched off.</summary>
public static class BattleDetails
{
    private const string Key = "QualitySettings";
    private const string Off = "0";

    private static readonly bool[] Shown = new bool[Enum.GetValues<BattleDetail>().Length];

    /// <summary>The text that <see cref="Shown"/> was read from.</summary>
    private static string? _read;

    /// <summary>Asked with every blow.</summary>
    public static bool Has(BattleDetail detail)
    {
        var saved = World.Device.Settings.Text(Key);
        if (!ReferenceEquals(saved, _read))
        {
            _read = saved;
            var values = saved.Split(';');
            for (var i = 0; i < Shown.Length; i++) Shown[i] = values.ElementAtOrDefault(i) != Off;
        }
        return Shown[(int)detail];
    }

    public static void Set(BattleDetail detail, bool isShown) => World.Device.Settings.Set(
        Key, string.Join(';', Enum.GetValues<BattleDetail>().Select(each => (each == detail ? isShown : Has(each)) ? "1" : Off)));
}
