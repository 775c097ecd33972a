namespace Eightfold;

/// <summary>The drawings of what heroes hold, from a rarity on. Below the first it is what they are drawn with.</summary>
public sealed class WeaponSkins : SheetAsset<WeaponSkins>
{
    private readonly List<(int Hero, RarityType Rarity, string Skin)> _skins = [];

    /// <summary>Null for the hero's own.</summary>
    public static string? Of(int heroId, RarityType rarity) =>
        GameLoaders.WeaponSkins.Get()!._skins.FindLast(row => row.Hero == heroId && row.Rarity <= rarity).Skin;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _skins.Add((row.Int("id"), (RarityType)row.Int("rarity"), row.String("skin")));
    }
}
