namespace Eightfold;

/// <summary>A skill with a button of its own.</summary>
public abstract class BaseSkillActive : BaseAction
{
    private double _usedTime = double.NegativeInfinity;

    public SkillActiveSlot SlotActive { get; set; }

    public bool CanUseInAir { get; set; }

    /// <summary>Seconds from one use to the next.</summary>
    public virtual float Cooldown { get; set; }

    public bool IsReady => _usedTime + Cooldown < World.Time.Now;

    public float CalculateRemainTimeCooldown() => (float)Math.Max(0, _usedTime + Cooldown - World.Time.Now);

    public void ResetUsedTime() => _usedTime = double.NegativeInfinity;

    /// <summary>To be called when the skill begins.</summary>
    protected void NoteUse() => _usedTime = World.Time.Now;
}
