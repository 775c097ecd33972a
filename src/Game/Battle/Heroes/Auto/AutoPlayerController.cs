using System.Numerics;

namespace Eightfold;

/// <summary>
/// Auto-play: fights in place of the player. The hero's AI table makes the decisions; this class provides its
/// conditions and actions. The player's own input has priority. Auto-play doesn't dodge attacks, which leaves an
/// advantage to playing by hand.
/// </summary>
public sealed class AutoPlayerController(PlayerController player) : IPlayerAIController, IThinker
{
    /// <summary>Distance above which the hero dashes to the target.</summary>
    private const float Far = 6;

    /// <summary>Height difference above which the hero jumps to attack a higher target, or drops to a lower one.</summary>
    private const float Above = 1.6f;

    /// <summary>Seconds before the highest point of a jump from which the hero attacks.</summary>
    private const float NearTop = 0.1f;

    /// <summary>Horizontal distance for jumps to a higher target, if the attack range doesn't limit it further.</summary>
    private const float Below = 2.4f;

    /// <summary>Number of nearby enemies that justifies an ultimate skill. A boss, elite or hero justifies it alone.</summary>
    private const int Crowd = 3;

    /// <summary>Seconds without a hit after which the hero tries another position, and seconds spent on moving there.</summary>
    private const float Patience = 3, Detour = 1.2f;

    /// <summary>Seconds between two updates above which auto-play was interrupted.</summary>
    private const float Absence = 0.2f;

    /// <summary>Fraction of the attack range within which enemies make the hero retreat. The retreat ends at twice this distance.</summary>
    private const float Elbow = 0.3f;

    /// <summary>Minimum seconds between two retreats, for attacking.</summary>
    private const float Stand = 0.6f;

    private readonly PlayerEyes _eyes = new(player);
    private IReadOnlyList<BaseCharacterController> _enemies = [];
    private SkillInput _skill = SkillInput.None;
    private int _wayOut;
    private double _lastHit;
    private double _lastDecision;
    private double _idleUntil;
    private double _wondersUntil;
    private int _detour;
    private bool _isLeaving;
    private double _leftAt;

    /// <summary>Whether auto-play moves and attacks.</summary>
    public bool IsAutoAttack { get; set; }

    /// <summary>Whether auto-play uses skills.</summary>
    public bool IsAutoSkill { get; set; }

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; } = SkillInput.None;

    public string Thought { get; set; } = "";

    /// <summary>
    /// Reaction time in seconds before attacking a new target. Human players don't need it, because they choose the
    /// next target in advance.
    /// </summary>
    public float Hesitation { get; set; } = 0.6f;

    internal PlayerController Player => player;

    /// <summary>Current target. Never null while the AI table is evaluated.</summary>
    internal BaseCharacterController Enemy { get; private set; } = null!;

    /// <summary>Whether the hero hasn't hit anything for some seconds.</summary>
    internal bool IsOutOfLuck => World.Time.Now > _lastHit + Patience;

    internal bool IsEnemyAbove => Way.Y > Above;

    internal bool IsEnemyBelow => Way.Y < -Above;

    /// <summary>Whether a jump is possible and useful: from the ground, or as a double jump at the highest point.</summary>
    internal bool CanRise => IsGrounded || IsAtTop && !player.PlayerState.DoubleJumped;

    private Vector2 Way => Enemy.Position2D - player.Position2D;

    private float Distance => MathF.Abs(Way.X);

    private int Side => Way.X < 0 ? -1 : 1;

    private bool IsGrounded => player.State.IsGrounded;

    private bool IsAtTop => player.Movement.GetWillBeTopPositionyTime() < NearTop;

    private bool CanDash => player.PlayerActionController.Dash.CanDash;

    /// <summary>Applies the switches for auto-play on the battle screen.</summary>
    public void CheckAutoPlayer() =>
        (IsAutoAttack, IsAutoSkill) = (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill);

    /// <summary>Restarts the timeout for hits. Call when an attack has hit.</summary>
    public void NoticeHit() => _lastHit = World.Time.Now;

    /// <summary>Decides the input for this frame.</summary>
    public void Update()
    {
        (MoveInput, IsAttack, IsJump, SkillInput) = (0, false, false, SkillInput.None);
        // A hero who was stunned or knocked down had no chance to hit anything.
        if (World.Time.Now > _lastDecision + Absence) NoticeHit();
        _lastDecision = World.Time.Now;
        if (!IsAutoAttack && !IsAutoSkill || ManagerModeBase.Instance is not { IsFinishGame: false } battle) return;
        _enemies = battle.Foes;
        if (_eyes.FindEnemy(_enemies) is { } enemy)
        {
            if (enemy != Enemy && Enemy.OrNull() is not { State.IsDead: false }) _wondersUntil = World.Time.Now + Hesitation;
            Enemy = enemy;
            if (World.Time.Now > _idleUntil && (World.Time.Now > _wondersUntil || IsCrowded()))
                (enemy.OrNull() is PlayerController ? player.DuelMind : player.Mind)?.Think(this);
            return;
        }
        NoticeHit();
        if (IsAutoAttack) GoOn(battle);
    }

    /// <summary>Selects the strongest skill that is ready and can hit the target.</summary>
    internal bool CanUseSkill()
    {
        for (_skill = SkillInput.Skill4; _skill >= SkillInput.Skill1; _skill--)
        {
            if (!player.SkillController.CanUseSkill((int)_skill)) continue;
            var active = player.SkillController.GetSkillActive((int)_skill)!;
            if (!IsGrounded && !active.CanUseInAir) continue;
            if (_skill == SkillInput.Skill4 && !IsGreat(Enemy) && _eyes.Count(_enemies, Far) < Crowd) continue;
            if (Distance < SkillSense.Reach(active) && MathF.Abs(Way.Y) < Math.Max(Above, SkillSense.Height(active))) return true;
        }
        return false;
    }

    /// <summary>Whether enemies are too close to a hero with ranged attacks, and there is more space to one side.</summary>
    internal bool IsCrowded()
    {
        if (!IsGrounded || !_isLeaving && World.Time.Now < _leftAt + Stand) return false;
        var now = _eyes.RoomAt(_enemies, 0);
        var way = CanDash ? Far : Below;
        var (left, right) = (_eyes.RoomAt(_enemies, -way), _eyes.RoomAt(_enemies, way));
        var wasLeaving = _isLeaving;
        _isLeaving = now < player.RangeAttack * Elbow * (wasLeaving ? 2 : 1) && Math.Max(left, right) > now + 1;
        if (_isLeaving) _wayOut = left > right ? -1 : 1;
        else if (wasLeaving) _leftAt = World.Time.Now;
        return _isLeaving;
    }

    /// <summary>Whether an attack can hit the target. A higher target requires a jump, unless the hero's shots are aimed.</summary>
    internal bool IsEnemyInReach() => IsEnemyAbove
        ? Distance <= (SkillSense.Finds(player.PlayerActionController.AirAttack.Steps[0]) ? Far : Math.Min(Below, player.RangeAttack))
        : Distance <= player.RangeAttack && _eyes.HasFreeLine(Enemy);

    /// <summary>Whether the target is too close to be hit, and there is space to step back.</summary>
    internal bool IsEnemyTooNear() => !IsEnemyAbove && Distance < player.InnerRangeAttack && _eyes.HasRoom(-Side);

    internal void UseSkill()
    {
        player.LookAtTarget(Enemy);
        SkillInput = _skill;
    }

    internal void Attack()
    {
        player.LookAtTarget(Enemy);
        IsAttack = IsAtTop;
    }

    internal void Jump()
    {
        player.LookAtTarget(Enemy);
        IsJump = true;
    }

    internal void MoveToEnemy()
    {
        // Running to a distant target doesn't count as failing to hit.
        if (Distance > player.RangeAttack && player.Movement.MoveVelocity.X != 0) NoticeHit();
        Run(Side);
        if (Distance > Far && player.State.FlipChar == Side < 0 && CanDash) SkillInput = SkillInput.Dash;
    }

    internal void RunFarEnemy() => Run(-Side);

    /// <summary>Drops through the platform that the hero stands on, or walks off its end.</summary>
    internal void Descend()
    {
        if (!IsGrounded) MoveInput = Side;
        else if (!player.Movement.Drop()) Run(player.State.FlipChar ? -1 : 1);
    }

    /// <summary>Retreats to the side with more space. A dash also avoids damage.</summary>
    internal void Evade()
    {
        MoveInput = _eyes.HasRoom(_wayOut) ? _wayOut : -_wayOut;
        if (CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>Runs and jumps to another position, because attacks don't hit from here.</summary>
    internal void TryElsewhere()
    {
        if (_detour == 0) _detour = RandNumber.Random(0, 2) * 2 - 1;
        Run(_eyes.HasRoom(_detour) ? _detour : -_detour);
        IsJump |= IsGrounded;
        if (World.Time.Now < _lastHit + Patience + Detour) return;
        _detour = 0;
        NoticeHit();
    }

    /// <summary>Pauses all decisions for some seconds.</summary>
    internal void Idle(float seconds) => _idleUntil = World.Time.Now + seconds;

    /// <summary>Without enemies, runs on to the next fight, or waits in the middle of the arena.</summary>
    private void GoOn(ManagerModeBase battle)
    {
        if (battle.IsWayFree)
        {
            Run(battle.WayOn);
            return;
        }
        var way = (battle.Gates.Left + battle.Gates.Right) / 2 - player.Position2D.X;
        if (MathF.Abs(way) > 1) Run(MathF.Sign(way));
    }

    private void Run(int side)
    {
        MoveInput = side;
        IsJump = !_eyes.HasRoom(side) && CanRise;
    }

    private static bool IsGreat(BaseCharacterController enemy) => enemy.IsBoss || enemy.OrNull() is PlayerController or EnemyController { IsSpecial: true };
}
