/*
 * Maps hero ids to colours read from sheet rows; lookups go through the shared loader and give
 * white for ids without a row.
 */
namespace Eightfold;

/// <summary>Table of the heroes' colours, for light and effects.</summary>
public sealed class ColorMapAsset : SheetAsset<ColorMapAsset>
{
    private readonly Dictionary<int, Color> _colorMap = [];

    public static Color Of(int heroId) => GameLoaders.HeroColors.Get()!._colorMap.GetValueOrDefault(heroId, Color.White);

    protected override void LoadData(List<SheetRow> rows)
    {
        // If an id is repeated, its last row wins.
        foreach (var row in rows) _colorMap[row.Int("id")] = Color.Hex(row.String("color"));
    }
}
