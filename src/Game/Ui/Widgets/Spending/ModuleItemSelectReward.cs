namespace Eightfold;

/// <summary>Reward that the player can select from several. It can't be selected if the player already owns it.</summary>
public sealed class ModuleItemSelectReward : SceneComponent
{
    public Resource Item => ModuleItem.Entry;

    public bool IsSelected => Object.ActiveSelf && ToggleButton.Object.ActiveSelf && ToggleButton.On;

    /// <summary>Called when the player selects or deselects the reward.</summary>
    public Action<ModuleItemSelectReward>? Changed { get; set; }

    [FromTemplate] private ModuleItemReward ModuleItem { get; set; } = null!;
    [FromTemplate] private Toggle ToggleButton { get; set; } = null!;
    [FromTemplate] private SceneObject SelectionMark { get; set; } = null!;

    public void InitData(Resource resource)
    {
        var isOwned = DataAccountPlayer.OwnsAny(resource);
        ModuleItem.InitData(resource, "×{0}", isOwned);
        ToggleButton.Object.ActiveSelf = !isOwned;
        SetSelected(false);
    }

    /// <summary>Selects or deselects the reward without calling <see cref="Changed"/>.</summary>
    public void SetSelected(bool isOn)
    {
        ToggleButton.SetSilently(isOn);
        SelectionMark.ActiveSelf = isOn;
    }

    protected override void OnCreated()
    {
        ModuleItem.SetOnClick(RewardDetails.ShowDetailOfCell);
        ToggleButton.Changed.Add(isOn =>
        {
            SelectionMark.ActiveSelf = isOn;
            Changed?.Invoke(this);
        });
    }
}
