namespace Eightfold;

/// <summary>What a pet can do, with its picture.</summary>
public sealed class PetSkillView : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;

    public void ShowActive(Pet pet)
    {
        var skill = Loaders.PetActiveSkillDescription.Get(pet.PetId)!;
        Show(IconHelper.GetPetActiveSkill(pet.PetId), skill.GetTitle(), skill.GetDescription());
    }

    /// <summary>What it does for whom it follows; hidden for a pet without.</summary>
    public void ShowPassive(Pet pet)
    {
        var skill = Loaders.PetPassiveSkillDataAsset.Get()!.GetPassiveSkillData(pet.PassiveSkillId);
        Object.ActiveSelf = skill is not null;
        if (skill is not null)
            Show(IconHelper.GetPetPassiveSkill(pet.PassiveSkillId), skill.TitleKey.Localize(),
                $"{"its_hero".Localize()}: {string.Join(", ", skill.ModifierStats.Select(OptHelper.GetLineContentStatBonus))}");
    }

    private void Show(Sprite? icon, string title, string description) =>
        (Icon.Sprite, Title.Content, Description.Content) = (icon, title, description);
}
