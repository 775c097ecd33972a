namespace Eightfold;

/// <summary>Optional visual feedback when a unit is hit.</summary>
public enum BattleSight { Blood, Numbers }

/// <summary>Toggle in the settings for blood effects or damage numbers. It takes effect with the next hit.</summary>
public sealed class BattleSwitch : SceneComponent
{
    public BattleSight Sight { get; set; }

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    protected override void OnCreated()
    {
        var toggle = Object.Get<Toggle>()!;
        toggle.SetSilently(Sight == BattleSight.Blood ? Local.IsTurnOnBloodEff : Local.IsTurnOnHPLost);
        toggle.Changed.Add(isOn =>
        {
            if (Sight == BattleSight.Blood) Local.IsTurnOnBloodEff = isOn;
            else Local.IsTurnOnHPLost = isOn;
            Local.Save();
        });
    }
}
