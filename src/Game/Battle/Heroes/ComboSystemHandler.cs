namespace Eightfold;

/// <summary>Counts the hits of a hero's combo. A combo ends after some seconds without a hit.</summary>
public sealed class ComboSystemHandler : SceneComponent
{
    /// <summary>Seconds without a hit after which a combo ends.</summary>
    private const float TimeDeActiveCombo = 6;

    private double _endsAt;

    public int Total { get; private set; }

    /// <summary>Remaining time to continue the combo, as a fraction from 1 to 0.</summary>
    public float RemainingFraction => Math.Clamp((float)(_endsAt - World.Time.Now) / TimeDeActiveCombo, 0, 1);

    public void AddCombo()
    {
        _endsAt = World.Time.Now + TimeDeActiveCombo;
        if (Total++ == 0) StartPersistent(ResetCombo());
        BattleSignals.ComboHit.Post(this);
    }

    /// <summary>Resets the combo after its timeout, even if the hero has left the field.</summary>
    private IEnumerator<Wait> ResetCombo()
    {
        while (World.Time.Now < _endsAt) yield return Wait.NextFrame;
        Total = 0;
        // Keeps the combo display visible while the hero on the field has a combo.
        if (ManagerModeBase.Instance?.UserInGame.CurrentController.ComboSystemHandler.Total > 0) yield break;
        BattleSignals.ComboHit.Post(this);
        BattleSignals.ComboAttackHit.Post(ComboAttack.None);
    }
}

/// <summary>Combo ranks. The values are the required numbers of hits.</summary>
public enum ComboAttack
{
    None,
    Crazy = 10,
    Brutal = 20,
    Awesome = 40,
    Savage = 60,
    SuchSkill = 80,
    SickStyle = 100,
}
