namespace Eightfold;

/// <summary>Counts the hits that a player lands without a long pause.</summary>
public sealed class ComboSystemHandler : SceneComponent
{
    /// <summary>Seconds without a hit that end a combo.</summary>
    private const float TimeDeActiveCombo = 6;

    private double _endsAt;

    public int Total { get; private set; }

    /// <summary>The share of the time in which it can still go on.</summary>
    public float Left => Math.Clamp((float)(_endsAt - World.Time.Now) / TimeDeActiveCombo, 0, 1);

    public void AddCombo()
    {
        _endsAt = World.Time.Now + TimeDeActiveCombo;
        if (Total++ == 0) StartForLife(ResetCombo());
        BattleSignals.ComboHit.Post(this);
    }

    /// <summary>Also the combo of a hero who has left the field ends.</summary>
    private IEnumerator<Wait> ResetCombo()
    {
        while (World.Time.Now < _endsAt) yield return Wait.NextFrame;
        Total = 0;
        // That of the hero who fights now goes on.
        if (ManagerModeBase.Instance?.UserInGame.CurrentController.ComboSystemHandler.Total > 0) yield break;
        BattleSignals.ComboHit.Post(this);
        BattleSignals.ComboAttackHit.Post(ComboAttack.None);
    }
}

/// <summary>How a combo is called, by its hits.</summary>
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
