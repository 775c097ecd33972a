/*
 * Fills an icon and a text from the skill that the hero has under the given id; the icon is taken
 * from the "icon_skill" atlas, whether the skill is active or passive.
 */
namespace Eightfold;

/// <summary>Icon and short description of a skill.</summary>
public sealed class SkillSummary : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    public void LoadData(int heroId, int skillId)
    {
        var skill = CharacterSkills.Of(heroId)!.GetSkill(skillId)!;
        Icon.Sprite = SceneAssetCache.Instance.LoadSpriteFromAtlas("icon_skill", skill.IconName);
        Description.Content = skill.Description;
    }
}
