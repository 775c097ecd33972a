/*
 * Maps a hero and a skill to a sprite name read from sheet rows; a later row for the same pair
 * replaces an earlier one, and a pair without a row gets "star".
 */
namespace Eightfold;

/// <summary>Icons of the passive skills: sprites under art/passives.</summary>
public sealed class PassiveMarks : SheetAsset<PassiveMarks>
{
    private readonly Dictionary<(int Hero, int Skill), string> _marks = [];

    public static Sprite? Of(int hero, int skill) =>
        World.Assets.Sprite($"passives/{GameLoaders.PassiveMarks.Get()!._marks.GetValueOrDefault((hero, skill), "star")}");

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _marks[(row.Int("hero"), row.Int("skill"))] = row.String("mark");
    }
}
