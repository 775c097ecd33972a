/*
 * Fills a skill slot from a pet's data and passes the same content to a popup on a press. The
 * click handler is added once and reads the icon, title and description back from the controls,
 * and the rest from the two fields, so it opens whatever ShowActive or ShowPassive set last.
 */
namespace Eightfold;

/// <summary>Icon and description of a pet's skill. A press opens it in a popup.</summary>
public sealed class PetSkillView : SceneComponent
{
    private string _skillTypeKey = "";
    /// <summary>
    /// Text that only the popup adds after the description: the cooldown of an active skill, empty
    /// for a passive one.
    /// </summary>
    private string _popupDetails = "";

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    public void ShowActive(Pet pet)
    {
        var (skill, info) = (GameAssetPaths.PetActiveSkillDescription.Get(pet.PetId)!, GameAssetPaths.PetActiveSkillData.Get(pet.PetId, 0)!.Skill);
        Show(IconHelper.GetPetActiveSkillIcon(pet.PetId), skill.GetTitle(), skill.GetDescription());
        _skillTypeKey = "active_skill";
        // The line breaks set the cooldown apart from the description. The format keeps at most
        // one decimal: 7.5 stays 7.5, and 8.0 becomes 8.
        _popupDetails = $"\n\n<color={TextColors.Secondary}>{"skill_cooldown".Localize()}</color> "
            + UtilityGame.Format("skill_seconds".Localize(), info.CooldownSeconds.ToString("0.#", Text.Culture));
    }

    /// <summary>Shows the pet's passive skill, which gives the pet's hero a bonus. Hides this view if the pet has no passive skill.</summary>
    public void ShowPassive(Pet pet)
    {
        var skill = AssetPaths.PetPassiveSkills.Get()!.GetSkill(pet.PassiveSkillId);
        // Set in both cases, so that a view hidden for one pet reappears for the next.
        Object.ActiveSelf = skill is not null;
        if (skill is not null)
            Show(IconHelper.GetPetPassiveSkillIcon(pet.PassiveSkillId), skill.TitleKey.Localize(),
                $"{"its_hero".Localize()}: {string.Join(", ", skill.ModifierStats.Select(StatFormatter.FormatBonusWithStat))}");
        (_skillTypeKey, _popupDetails) = ("passive_skill", "");
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
        MainMenuCanvas.Open<ModulePetSmallDetail>(PanelType.PetSkillDetail)?.Show(Icon.Sprite, Title.Content,
            _skillTypeKey.Localize(), Description.Content + _popupDetails));

    private void Show(Sprite? icon, string title, string description) =>
        (Icon.Sprite, Title.Content, Description.Content) = (icon, title, description);
}
