/*
 * Draws one skill from the hero's state and reports presses on it. SkillPage calls Show for its
 * nodes at each refresh, and Show stores the skill id that the button handler later hands to
 * Pressed, so a press refers to the skill shown last. The node doesn't change the selection
 * itself: the page decides and then shows it again.
 */
namespace Eightfold;

/// <summary>Skill in a hero's skill tree.</summary>
public sealed class SkillTreeNode : SceneComponent
{
    /// <summary>Alpha of a skill that can't be learned yet.</summary>
    private const float LockedAlpha = 0.4f;

    private static readonly Color UnlearnedColor = Color.Hex("#E9E4FF");

    public Action<int>? Pressed { get; set; }

    public int SkillId { get; private set; }

    [FromTemplate] public Button Button { get; private set; } = null!;

    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private UiGroup Body { get; set; } = null!;
    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    /// <summary>Level of the skill, or the hero level that unlocks it.</summary>
    [FromTemplate] private Text Caption { get; set; } = null!;

    [FromTemplate] private SceneObject UpgradeDot { get; set; } = null!;
    [FromTemplate] private SceneObject UpgradeEffect { get; set; } = null!;

    /// <summary>Decoration of a passive skill that has been learned.</summary>
    [FromTemplate] private Image[] LearnedLights { get; set; } = [];

    public void Show(PlayerHero hero, int skillId, bool isSelected, Color color)
    {
        var (skills, config) = (CharacterSkills.Of(hero.HeroId)!, SkillConfig.Instance);
        var (skill, level, isActive) = (skills.GetSkill(skillId)!, hero.GetSkillLevel(skillId), config.FindByActiveSkill(skillId) is not null);
        SkillId = skillId;
        Icon.Sprite = isActive
            ? SceneAssetCache.Instance.LoadSpriteFromAtlas("icon_skill", hero.WearsLegendaryCostume() ? skill.LegendaryIconName : skill.IconName)
            : PassiveSkillIcons.Of(hero.HeroId, skillId);
        // A negative id means that there is no alternative. Otherwise, learning the other passive
        // skill rules this one out.
        var isExcluded = config.GetAlternativePassive(skillId) is var alternativeId and >= 0 && hero.HasLearnedSkill(alternativeId);
        var unlockLevel = config.GetUnlockLevel(skillId);
        // A negative unlock level marks a skill that the hero has from the start, so it counts as
        // learned even at level 0.
        var isLearned = level > 0 || unlockLevel < 0;
        // A skill that can be learned now is also opaque: with unlock level 5, a hero at level 5
        // gets alpha 1 and one at level 4 gets 0.4, as does a hero who has learned the
        // alternative.
        Body.Alpha = isLearned || !isExcluded && hero.Level >= unlockLevel ? 1 : LockedAlpha;
        if (!isActive) Icon.Color = isSelected ? TextColors.Gold : isLearned ? color : UnlearnedColor;
        foreach (var light in LearnedLights)
        {
            light.Object.ActiveSelf = isLearned;
            light.Color = color;
        }
        Label.Content = skill.Name;
        // Exclusion comes first, because reaching the unlock level wouldn't help then. A skill
        // with a negative unlock level can't match the second case and reaches the third.
        Caption.Content = isExcluded ? ""
            : hero.Level < unlockLevel ? UtilityGame.Format("required_level".Localize(), unlockLevel)
            : unlockLevel < 0 ? "always_there".Localize()
            : $"{level} / {skill.MaxLevel}";
        SelectedHighlight.ActiveSelf = isSelected;
        UpgradeDot.ActiveSelf = HeroHelper.NeedsSkillBadge(hero, skillId);
    }

    public void PlayUpgradeEffect() => UpgradeEffect.Restart();

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(SkillId));
}
