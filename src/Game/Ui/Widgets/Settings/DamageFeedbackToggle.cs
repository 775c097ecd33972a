namespace Eightfold;

/// <summary>Optional visual feedback when a unit is hit.</summary>
public enum DamageFeedback { Blood, Numbers }

/// <summary>Toggle in the settings for blood effects or damage numbers. It takes effect with the next hit.</summary>
public sealed class DamageFeedbackToggle : SceneComponent
{
    public DamageFeedback Feedback { get; set; }

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    protected override void OnCreated()
    {
        var toggle = Object.Get<Toggle>()!;
        toggle.SetSilently(Feedback == DamageFeedback.Blood ? LocalData.ShowsBlood : LocalData.ShowsDamageNumbers);
        toggle.Changed.Add(isOn =>
        {
            if (Feedback == DamageFeedback.Blood) LocalData.ShowsBlood = isOn;
            else LocalData.ShowsDamageNumbers = isOn;
            LocalData.Save();
        });
    }
}
