/*
 * Fills a dictionary from sheet rows, from which the static lookup reads a hero's colour, or white
 * for an unlisted id.
 */
namespace Eightfold;

/// <summary>Table of the heroes' colours, for light and effects.</summary>
public sealed class HeroColorTable : SheetAsset<HeroColorTable>
{
    private readonly Dictionary<int, Color> _colorsByHeroId = [];

    public static Color Of(int heroId) => GameAssetPaths.HeroColors.Get()!._colorsByHeroId.GetValueOrDefault(heroId, Color.White);

    protected override void LoadData(List<SheetRow> rows)
    {
        // If an id repeats, the last row wins.
        foreach (var row in rows) _colorsByHeroId[row.Int("id")] = Color.Hex(row.String("color"));
    }
}
