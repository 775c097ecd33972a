namespace Eightfold;

/// <summary>Skins that show a hero's weapon, by hero and minimum rarity. Weapons of lower rarity look like the hero's default weapon.</summary>
public sealed class WeaponSkins : SheetAsset<WeaponSkins>
{
    private readonly List<(int Hero, RarityType Rarity, string Skin)> _skins = [];

    /// <summary>Returns the skin for a weapon, or null for the hero's default weapon.</summary>
    public static string? Of(int heroId, RarityType rarity) =>
        GameAssetPaths.WeaponSkins.Get()!._skins.FindLast(row => row.Hero == heroId && row.Rarity <= rarity).Skin;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _skins.Add((row.Int("id"), (RarityType)row.Int("rarity"), row.String("skin")));
    }
}
