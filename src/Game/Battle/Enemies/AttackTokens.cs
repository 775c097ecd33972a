namespace Eightfold;

/// <summary>
/// Limits how many enemies approach and attack a hero at the same time, so that the player has a chance to escape.
/// Attached to the hero. Nothing has to be released: unused slots expire by themselves.
/// </summary>
public sealed class AttackTokens : SceneComponent
{
    /// <summary>Minimum seconds between the starts of two attacks.</summary>
    private const float AttackInterval = 0.5f;

    /// <summary>Seconds without a request after which an enemy loses its slot near the hero.</summary>
    private const float SlotTimeout = 1;

    /// <summary>
    /// Number of attacks after which a waiting enemy takes over a slot. The two have to pass each other, so this
    /// shouldn't happen often.
    /// </summary>
    private const int AttacksPerRotation = 8;

    /// <summary>
    /// Number of attacks after which a waiting enemy takes over a slot if it is alone on its side of the hero. It
    /// doesn't have to pass another one there.
    /// </summary>
    private const int AttacksPerFlankRotation = 3;

    /// <summary>Seconds for which an enemy lets others pass after a waiting enemy has taken over its slot.</summary>
    private const float YieldSeconds = 3;

    /// <summary>Minimum difference in preferred distance for an enemy to let another one pass to the front.</summary>
    private const float MinRangeDifference = 1.5f;

    /// <summary>Minimum lead towards the hero for an enemy to count as being in front of another one.</summary>
    private const float MinLead = 0.3f;

    private readonly List<EnemyController> _attackers = [];
    private readonly List<ApproachSlot> _slots = [];

    /// <summary>Number of attacks since an enemy last took over a slot.</summary>
    private int _attacksSinceRotation;
    private EnemyController? _replacedEnemy;
    private double _yieldsUntil;
    private double _lastAttackAt = double.NegativeInfinity;

    /// <summary>
    /// Maximum number of enemies near the hero, and of simultaneous attacks: 1 in the first two stages of the first map
    /// on Normal, 3 from the fourth map or tower floor on, otherwise 2.
    /// </summary>
    private static int MaxAttackers => (BattleParameters.Instance.Difficulty, BattleParameters.Instance.MapOrFloorId, BattleParameters.Instance.StageId) switch
    {
        (DifficultyLevel.Normal, 1, 1 or 2) => 1,
        (_, >= 4, _) => 3,
        _ => 2,
    };

    public static AttackTokens Of(PlayerController hero) => hero.Object.GetOrAdd<AttackTokens>();

    /// <summary>
    /// Whether an enemy may start a skill now. False while the hero is stunned, grabbed or knocked down, right after
    /// another attack, and if too many enemies are attacking. Only one of them may use a ranged attack.
    /// </summary>
    public bool CanAttack(EnemySkill skill)
    {
        var hero = Object.Get<PlayerController>()!;
        if (World.Time.Now - _lastAttackAt < AttackInterval || hero.IsStunnedOrGrabbed || hero.HitReaction.IsKnockedOffFeet) return false;
        _attackers.RemoveAll(static enemy => enemy.OrNull() is not { CurrentSkill: not null, State.IsDead: false });
        return _attackers.Count < MaxAttackers && !(IsRanged(skill) && _attackers.Exists(static enemy => IsRanged(enemy.CurrentSkill!)));
    }

    public void BeginAttack(EnemyController enemy)
    {
        _lastAttackAt = World.Time.Now;
        _attacksSinceRotation++;
        if (!_attackers.Contains(enemy)) _attackers.Add(enemy);
    }

    /// <summary>
    /// Whether an enemy may approach the hero. Takes a slot for it if one is free. After some attacks, another enemy
    /// loses its slot to a waiting one.
    /// </summary>
    public bool RequestSlot(EnemyController enemy)
    {
        var now = World.Time.Now;
        for (var i = 0; i < _slots.Count; i++)
            if (_slots[i].Enemy == enemy || _slots[i].Enemy.OrNull() is { CurrentSkill: not null })
                _slots[i] = _slots[i] with { RequestedAt = now };
        _slots.RemoveAll(static slot => slot.Enemy.OrNull() is not { State.IsDead: false } || World.Time.Now - slot.RequestedAt > SlotTimeout);
        for (var i = 0; i < _slots.Count; i++)
            if (_slots[i].Enemy == enemy)
                return true;
        if (_slots.Count >= MaxAttackers)
        {
            var (slotIndex, isAlone) = (FindSlotBehind(enemy), IsAloneOnSide(enemy));
            if (slotIndex < 0 && _attacksSinceRotation >= (isAlone ? AttacksPerFlankRotation : AttacksPerRotation)
                && (slotIndex = FindFurthestSlot(isAlone ? -SideOf(enemy) : SideOf(enemy))) >= 0)
                (_attacksSinceRotation, _replacedEnemy, _yieldsUntil) = (0, _slots[slotIndex].Enemy, now + YieldSeconds);
            if (slotIndex < 0) return false;
            _slots.RemoveAt(slotIndex);
        }
        _slots.Add(new ApproachSlot(enemy, now));
        return true;
    }

    /// <summary>
    /// Whether the first of two enemies lets the second pass to the front, because it attacks from further away, can't
    /// reach the hero or has just lost its slot.
    /// </summary>
    public static bool GivesWayTo(EnemyController enemy, EnemyController other) =>
        other.HasApproachSlot && enemy.CurrentSkill is null
            && (enemy.PreferredDistance > other.PreferredDistance + MinRangeDifference
                || enemy.IsHeldBack
                || enemy.Target.OrNull()?.Object.Get<AttackTokens>()?.HasJustLostSlot(enemy) == true);

    private bool HasJustLostSlot(EnemyController enemy) => enemy == _replacedEnemy && World.Time.Now < _yieldsUntil;

    private bool IsAloneOnSide(EnemyController enemy)
    {
        foreach (var slot in _slots)
            if (SideOf(slot.Enemy) == SideOf(enemy))
                return false;
        return true;
    }

    private int SideOf(EnemyController enemy) => MathF.Sign(enemy.Position2D.X - Transform.Position.X);

    /// <summary>
    /// Returns the index of a slot whose enemy is idle, and stands further from the hero than this enemy on the same
    /// side. Returns −1 if there is none, or if this enemy has just lost its own slot.
    /// </summary>
    private int FindSlotBehind(EnemyController enemy)
    {
        var offsetX = enemy.Position2D.X - Transform.Position.X;
        if (HasJustLostSlot(enemy)) return -1;
        for (var i = 0; i < _slots.Count; i++)
            if (_slots[i].Enemy.CurrentSkill is null
                && (_slots[i].Enemy.Position2D.X - Transform.Position.X) * MathF.Sign(offsetX) > MathF.Abs(offsetX) + MinLead)
                return i;
        return -1;
    }

    /// <summary>
    /// Returns the index of the slot whose enemy is idle and furthest from the hero on one side; −1 if there is none.
    /// This enemy has the fewest others to pass on its way back.
    /// </summary>
    private int FindFurthestSlot(int side)
    {
        var (slotIndex, maxDistance) = (-1, -1f);
        for (var i = 0; i < _slots.Count; i++)
        {
            var distance = MathF.Abs(_slots[i].Enemy.Position2D.X - Transform.Position.X);
            if (_slots[i].Enemy.CurrentSkill is null && SideOf(_slots[i].Enemy) == side && distance > maxDistance) (slotIndex, maxDistance) = (i, distance);
        }
        return slotIndex;
    }

    private static bool IsRanged(EnemySkill skill)
    {
        foreach (var step in skill.Steps)
            foreach (var action in step.Actions)
                if (action is Shot or Hazard)
                    return true;
        return false;
    }

    private readonly record struct ApproachSlot(EnemyController Enemy, double RequestedAt);
}
