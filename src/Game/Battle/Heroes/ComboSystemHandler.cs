namespace Eightfold;

/// <summary>Counts the hits that a player lands without a long pause.</summary>
public sealed class ComboSystemHandler : SceneComponent
{
    /// <summary>Seconds without a hit that end a combo.</summary>
    private const float TimeDeActiveCombo = 6;

    private double _endsAt;

    public int Total { get; private set; }

    public void AddCombo()
    {
        Total++;
        this.PostEvent(EventID.ComboHit, this);
        _endsAt = World.Time.Now + TimeDeActiveCombo;
    }

    protected override void OnEveryFrame()
    {
        if (Total == 0 || World.Time.Now < _endsAt) return;
        Total = 0;
        this.PostEvent(EventID.ComboHit, this);
        this.PostEvent(EventID.ComboAttackHit, ComboAttack.None);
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
