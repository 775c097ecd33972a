namespace Eightfold;

/// <summary>What else is seen where somebody is hurt.</summary>
public enum BattleSight { Blood, Numbers }

/// <summary>Shows it or not, from the next blow on.</summary>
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
