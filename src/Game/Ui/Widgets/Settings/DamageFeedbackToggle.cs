namespace Eightfold;

/// <summary>Optional visual feedback when a unit is hit.</summary>
public enum DamageFeedback { Blood, Numbers }

/// <summary>Toggle in the settings for blood effects or damage numbers. It takes effect with the next hit.</summary>
public sealed class DamageFeedbackToggle : SceneComponent
{
    public DamageFeedback Feedback { get; set; }

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    protected override void OnCreated()
    {
        var toggle = Object.Get<Toggle>()!;
        toggle.SetSilently(Feedback == DamageFeedback.Blood ? Local.ShowsBlood : Local.ShowsDamageNumbers);
        toggle.Changed.Add(isOn =>
        {
            if (Feedback == DamageFeedback.Blood) Local.ShowsBlood = isOn;
            else Local.ShowsDamageNumbers = isOn;
            Local.Save();
        });
    }
}
