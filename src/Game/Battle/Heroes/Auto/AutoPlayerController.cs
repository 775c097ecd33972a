using System.Numerics;

namespace Eightfold;

/// <summary>
/// Fights for a player who has switched that on. His hero's mind decides; here stand what it is told of the fight and what
/// it can order. What the player does himself comes first. He strikes well and dodges nothing: that is left to players.
/// </summary>
public sealed class AutoPlayerController(PlayerController player) : IPlayerAIController, IThinker
{
    /// <summary>Whoever is further away is reached by a dash.</summary>
    private const float Far = 6;

    /// <summary>Whoever is so much higher up is struck out of a jump; to whom is so much lower he comes down.</summary>
    private const float Above = 1.6f;

    /// <summary>He strikes when he is as high as he gets, or this many seconds before.</summary>
    private const float NearTop = 0.1f;

    /// <summary>From so near he jumps at somebody above him, however far his strikes reach on the ground.</summary>
    private const float Below = 2.4f;

    /// <summary>An ultimate is for so many at once, or for somebody great.</summary>
    private const int Crowd = 3;

    /// <summary>Seconds without a hit after which he tries another place, and those for which he goes there.</summary>
    private const float Patience = 3, Detour = 1.2f;

    /// <summary>Seconds after which he isn't just between two frames.</summary>
    private const float Absence = 0.2f;

    /// <summary>They may come as near as this share of how far he strikes, and he goes until they are twice as far.</summary>
    private const float Elbow = 0.3f;

    /// <summary>For so long he strikes at least before he goes away again.</summary>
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

    /// <summary>He walks and strikes by himself.</summary>
    public bool IsAutoAttack { get; set; }

    /// <summary>He uses his skills as soon as they are ready.</summary>
    public bool IsAutoSkill { get; set; }

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; } = SkillInput.None;

    public string Thought { get; set; } = "";

    /// <summary>Seconds after which he knows whom to fight next. Players see that before the last one falls.</summary>
    public float Hesitation { get; set; } = 0.6f;

    internal PlayerController Player => player;

    /// <summary>Whom he fights: there is somebody whenever he thinks.</summary>
    internal BaseCharacterController Enemy { get; private set; } = null!;

    /// <summary>He has hit nobody for a while, whatever the reason.</summary>
    internal bool IsOutOfLuck => World.Time.Now > _lastHit + Patience;

    internal bool IsEnemyAbove => Way.Y > Above;

    internal bool IsEnemyBelow => Way.Y < -Above;

    /// <summary>He jumps out of a jump when that has taken him as high as it does.</summary>
    internal bool CanRise => IsGrounded || IsAtTop && !player.PlayerState.DoubleJumped;

    private Vector2 Way => Enemy.Position2D - player.Position2D;

    private float Distance => MathF.Abs(Way.X);

    private int Side => Way.X < 0 ? -1 : 1;

    private bool IsGrounded => player.State.IsGrounded;

    private bool IsAtTop => player.Movement.GetWillBeTopPositionyTime() < NearTop;

    private bool CanDash => player.PlayerActionController.Dash.CanDash;

    /// <summary>As the player has set the switches of the battle screen.</summary>
    public void CheckAutoPlayer() =>
        (IsAutoAttack, IsAutoSkill) = (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill);

    /// <summary>One of his hits has landed.</summary>
    public void NoticeHit() => _lastHit = World.Time.Now;

    /// <summary>Decides what he does in this frame.</summary>
    public void Update()
    {
        (MoveInput, IsAttack, IsJump, SkillInput) = (0, false, false, SkillInput.None);
        // Who was held or lay on the ground had no chance to hit anybody.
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

    /// <summary>The strongest that is worth it comes first.</summary>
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

    /// <summary>They are at the throat of somebody who strikes from afar, and he would be better off elsewhere.</summary>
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

    /// <summary>Whoever is above him has to be reached by a jump, unless his shots find him.</summary>
    internal bool IsEnemyInReach() => IsEnemyAbove
        ? Distance <= (SkillSense.Finds(player.PlayerActionController.AirAttack.Steps[0]) ? Far : Math.Min(Below, player.RangeAttack))
        : Distance <= player.RangeAttack && _eyes.HasFreeLine(Enemy);

    /// <summary>He would strike past him, and can go back.</summary>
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
        // A long way is no reason to lose patience.
        if (Distance > player.RangeAttack && player.Movement.MoveVelocity.X != 0) NoticeHit();
        Run(Side);
        if (Distance > Far && player.State.FlipChar == Side < 0 && CanDash) SkillInput = SkillInput.Dash;
    }

    internal void RunFarEnemy() => Run(-Side);

    /// <summary>Through the ledge on which he stands, or off its end.</summary>
    internal void Descend()
    {
        if (!IsGrounded) MoveInput = Side;
        else if (!player.Movement.Drop()) Run(player.State.FlipChar ? -1 : 1);
    }

    /// <summary>Where it is better. In a dash nothing meets him.</summary>
    internal void Evade()
    {
        MoveInput = _eyes.HasRoom(_wayOut) ? _wayOut : -_wayOut;
        if (CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>From here he hits nobody.</summary>
    internal void TryElsewhere()
    {
        if (_detour == 0) _detour = RandNumber.Random(0, 2) * 2 - 1;
        Run(_eyes.HasRoom(_detour) ? _detour : -_detour);
        IsJump |= IsGrounded;
        if (World.Time.Now < _lastHit + Patience + Detour) return;
        _detour = 0;
        NoticeHit();
    }

    /// <summary>For so many seconds he doesn't think.</summary>
    internal void Idle(float seconds) => _idleUntil = World.Time.Now + seconds;

    /// <summary>Nobody is there: on to the next ones, or to where they will be in reach.</summary>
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
