namespace Eightfold;

/// <summary>Icon of a traded item, with a shadow behind it.</summary>
public sealed class ModuleItemTrading : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;
    [FromTemplate] private Image ShadeIcon { get; set; } = null!;

    public void SetIcon(Sprite? icon) => Icon.Sprite = ShadeIcon.Sprite = icon;

    public void SetIconVisible(bool isOn) => Icon.Object.ActiveSelf = ShadeIcon.Object.ActiveSelf = isOn;
}
