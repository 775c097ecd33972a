namespace Eightfold;

/// <summary>Popup with the settings of <see cref="BattleDetails"/>. Changes apply at once, also to a battle behind the popup.</summary>
public sealed class BattleDetailSettings : AnimatedPanel
{
    /// <summary>Toggles in the order of <see cref="BattleDetail"/>.</summary>
    public List<Toggle> DetailToggles { get; } = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < DetailToggles.Count; i++)
        {
            var detail = (BattleDetail)i;
            DetailToggles[i].Changed.Add(isOn =>
            {
                BattleDetails.Set(detail, isOn);
                BattleMapBase.Instance.OrNull()?.UpdateOptionalLayers();
            });
        }
    }

    protected override void OnShow()
    {
        for (var i = 0; i < DetailToggles.Count; i++) DetailToggles[i].SetSilently(BattleDetails.IsShown((BattleDetail)i));
    }
}
