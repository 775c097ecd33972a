namespace Eightfold;

/// <summary>Counts the hits of a hero's combo. A combo ends after some seconds without a hit.</summary>
public sealed class ComboCounter : SceneComponent
{
    /// <summary>Seconds without a hit after which a combo ends.</summary>
    private const float ComboTimeoutSeconds = 6;

    private double _comboEndTime;

    public int HitCount { get; private set; }

    /// <summary>Remaining time to continue the combo, as a fraction from 1 to 0.</summary>
    public float RemainingFraction => Math.Clamp((float)(_comboEndTime - World.Time.Now) / ComboTimeoutSeconds, 0, 1);

    public void AddHit()
    {
        _comboEndTime = World.Time.Now + ComboTimeoutSeconds;
        if (HitCount++ == 0) StartPersistent(ResetAfterTimeout());
        BattleSignals.ComboChanged.Post(this);
    }

    /// <summary>Resets the combo after its timeout, even if the hero has left the field.</summary>
    private IEnumerator<Wait> ResetAfterTimeout()
    {
        while (World.Time.Now < _comboEndTime) yield return Wait.NextFrame;
        HitCount = 0;
        // Keeps the combo display visible while the hero on the field has a combo.
        if (ManagerModeBase.Instance?.PlayerTeam.CurrentHero.ComboCounter.HitCount > 0) yield break;
        BattleSignals.ComboChanged.Post(this);
        BattleSignals.ComboRankReset.Post(ComboRank.None);
    }
}

/// <summary>Combo ranks. The values are the required numbers of hits.</summary>
public enum ComboRank
{
    None,
    Crazy = 10,
    Brutal = 20,
    Awesome = 40,
    Savage = 60,
    SuchSkill = 80,
    SickStyle = 100,
}
