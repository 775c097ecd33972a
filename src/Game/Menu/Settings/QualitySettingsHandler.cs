namespace Eightfold;

/// <summary>Popup with the settings of <see cref="BattleDetails"/>. Changes apply at once, also to a battle behind the popup.</summary>
public sealed class QualitySettingsHandler : AnimatorUGUIPanel
{
    /// <summary>Toggles in the order of <see cref="BattleDetail"/>.</summary>
    public List<Toggle> Switches { get; } = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < Switches.Count; i++)
        {
            var detail = (BattleDetail)i;
            Switches[i].Changed.Add(isOn =>
            {
                BattleDetails.Set(detail, isOn);
                ManagerMapBase.Instance.OrNull()?.SetGraphics();
            });
        }
    }

    protected override void OnShow()
    {
        for (var i = 0; i < Switches.Count; i++) Switches[i].SetSilently(BattleDetails.IsShown((BattleDetail)i));
    }
}
