namespace Eightfold;

/// <summary>Reward that the player can select from several. It can't be selected if the player already owns it.</summary>
public sealed class ModuleItemSelectReward : SceneComponent
{
    public Resource ItemData => ModuleItem.ItemData;

    public bool IsSelected => Object.ActiveSelf && ToggleButton.Object.ActiveSelf && ToggleButton.On;

    /// <summary>Called when the player selects or deselects the reward.</summary>
    public Action<ModuleItemSelectReward>? Changed { get; set; }

    [FromTemplate] private ModuleItemReward ModuleItem { get; set; } = null!;
    [FromTemplate] private Toggle ToggleButton { get; set; } = null!;
    [FromTemplate] private SceneObject OnSelected { get; set; } = null!;

    public void InitData(Resource resource)
    {
        var isOwned = DataAccountPlayer.CheckHaveCostumeOrHero(resource);
        ModuleItem.InitData(resource, "×{0}", isOwned);
        ToggleButton.Object.ActiveSelf = !isOwned;
        SetToggle(false);
    }

    /// <summary>Selects or deselects the reward without calling <see cref="Changed"/>.</summary>
    public void SetToggle(bool isOn)
    {
        ToggleButton.SetSilently(isOn);
        OnSelected.ActiveSelf = isOn;
    }

    protected override void OnCreated()
    {
        ModuleItem.SetOnClick(RewardDetails.OnClickReward);
        ToggleButton.Changed.Add(isOn =>
        {
            OnSelected.ActiveSelf = isOn;
            Changed?.Invoke(this);
        });
    }
}
