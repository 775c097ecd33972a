/*
 * Finds a passive skill's sprite by hero and skill id, using a table that LoadData fills from the
 * sheet; pairs that the sheet lacks fall back to "star".
 */
namespace Eightfold;

/// <summary>Icons of the passive skills: sprites under art/passives.</summary>
public sealed class PassiveSkillIcons : SheetAsset<PassiveSkillIcons>
{
    private readonly Dictionary<(int Hero, int Skill), string> _icons = [];

    public static Sprite? Of(int heroId, int skillId) =>
        World.Assets.Sprite($"passives/{GameAssetPaths.PassiveSkillIcons.Get()!._icons.GetValueOrDefault((heroId, skillId), "star")}");

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _icons[(row.Int("hero"), row.Int("skill"))] = row.String("mark");
    }
}
