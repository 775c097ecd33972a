/*
 * Looks up a skill of a hero and hands its icon, name, description and level 1 values to Announce.
 * Where the skill isn't found, the hero's own icon and name are used and the details stay empty.
 */
namespace Eightfold;

/// <summary>Announces a new skill of a hero.</summary>
public sealed class NewSkillPopup : NewsPopup
{
    private const string ValueColor = "#FF3328";

    public void Show(int heroId, int skillId)
    {
        var hero = HeroProfile.Of(heroId);
        var skill = CharacterSkills.Of(heroId)?.GetSkill(skillId);
        // A skill whose icon name is null or empty also gets the hero's icon.
        var icon = skill is { IconName.Length: > 0 } ? SceneAssetCache.Instance.LoadSpriteFromAtlas("icon_skill", skill.IconName) : hero.SquareIcon;
        Announce(SoundType.UnlockedSkill, icon, "skill_unlocked", skill?.Name ?? hero.GetLocalizedName(),
            skill is null ? "" : $"{skill.Description}\n{FormatValues(skill)}");
    }

    /// <summary>Returns the skill's values at level 1.</summary>
    private static string FormatValues(SkillData skill) =>
        string.Join("      ", skill.GetDescriptionRows(1).Where(row => row.Title.Length > 0).Select(row => $"{row.Title} {row.GetDetail(ValueColor)}"));
}
