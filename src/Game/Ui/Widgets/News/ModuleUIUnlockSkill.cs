/*
 * Looks up the skill among those of the hero and hands its icon, name and description to Tell,
 * which fills the popup.
 */
namespace Eightfold;

/// <summary>A hero has learned something.</summary>
public sealed class ModuleUIUnlockSkill : NewsPopup
{
    public void Show(int heroId, int skillId)
    {
        var hero = HeroBannerInfo.Of(heroId);
        var skill = CharacterSkills.Of(heroId)?.GetSkill(skillId);
        // Without a skill or an icon name, the hero's square icon is shown.
        var icon = skill is { IconName.Length: > 0 } ? LoadResourcesController.Instance.LoadSpriteFromAtlas("icon_skill", skill.IconName) : hero.IconSquare;
        Tell(TypeSoundSE.UnlockedSkill, icon, "skill_unlocked", skill?.Name ?? hero.GetHeroNameLocalized(), skill?.Description ?? "");
    }
}
