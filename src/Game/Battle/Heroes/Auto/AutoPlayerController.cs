using System.Numerics;

namespace Eightfold;

/// <summary>
/// Fights for a player who has switched that on: his hero looks for the next enemy, strikes, uses his skills, and steps
/// out of some of what he sees coming. What the player does himself comes first.
/// </summary>
public sealed class AutoPlayerController(PlayerController player) : IPlayerAIController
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

    /// <summary>Who strikes from so far stays away from them: they may come as near as this share of it, and he goes until they are twice as far.</summary>
    private const float Afar = 5, Elbow = 0.3f;

    /// <summary>For so long he strikes at least before he goes away again.</summary>
    private const float Stand = 0.6f;

    private readonly PlayerEyes _eyes = new(player);
    private readonly PlayerReflexes _reflexes = new(player);
    private double _lastHit;
    private double _lastDecision;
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

    private bool IsGrounded => player.State.IsGrounded;

    private bool IsAtTop => player.Movement.GetWillBeTopPositionyTime() < NearTop;

    /// <summary>He jumps out of a jump when that has taken him as high as it does.</summary>
    private bool CanRise => IsGrounded || IsAtTop && !player.PlayerState.DoubleJumped;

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
        if (_eyes.FindEnemy(battle!.Enemies) is { } enemy) Fight(enemy!, battle.Enemies);
        else
        {
            NoticeHit();
            if (IsAutoAttack) GoOn(battle);
        }
    }

    private void Fight(EnemyController enemy, IReadOnlyList<EnemyController> enemies)
    {
        var way = enemy.Position2D - player.Position2D;
        var wayOut = _reflexes.WayOut(enemies);
        if (IsAutoSkill && ReadySkill(enemy, way, enemies) is var skill and not SkillInput.None)
        {
            player.LookAtTarget(enemy);
            SkillInput = skill;
        }
        else if (!IsAutoAttack) return;
        else if (wayOut != 0) Evade(wayOut);
        else if (World.Time.Now > _lastHit + Patience) TryElsewhere();
        else if (WayToRoom(enemies) is var side and not 0) Evade(side);
        else Attack(enemy, way);
    }

    private void Attack(EnemyController enemy, Vector2 way)
    {
        var (distance, side) = (MathF.Abs(way.X), way.X < 0 ? -1 : 1);
        var reach = way.Y <= Above ? player.RangeAttack : SkillSense.Finds(player.PlayerActionController.AirAttack.Steps[0]) ? Far : Math.Min(Below, player.RangeAttack);
        if (distance > reach || way.Y <= Above && !_eyes.HasFreeLine(enemy)) Approach(distance, side);
        else if (way.Y < -Above) Descend(side);
        else if (way.Y <= Above && distance < player.InnerRangeAttack && _eyes.HasRoom(-side)) Run(-side);
        else Strike(enemy, way.Y);
    }

    private void Approach(float distance, int side)
    {
        // A long way is no reason to lose patience.
        if (distance > player.RangeAttack && player.Movement.MoveVelocity.X != 0) NoticeHit();
        Run(side);
        if (distance > Far && player.State.FlipChar == side < 0 && player.PlayerActionController.Dash.CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>Through the ledge on which he stands, or off its end.</summary>
    private void Descend(int side)
    {
        if (!IsGrounded) MoveInput = side;
        else if (!player.Movement.Drop()) Run(player.State.FlipChar ? -1 : 1);
    }

    private void Strike(EnemyController enemy, float height)
    {
        player.LookAtTarget(enemy);
        if (height > Above && CanRise) IsJump = true;
        else IsAttack = IsAtTop;
    }

    /// <summary>In a dash nothing meets him.</summary>
    private void Evade(int side)
    {
        if (!_eyes.HasRoom(side)) side = -side;
        MoveInput = side;
        if (player.PlayerActionController.Dash.CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>Where somebody goes who strikes from afar and has them at his throat; 0 where he is as well off as elsewhere.</summary>
    private int WayToRoom(IReadOnlyList<EnemyController> enemies)
    {
        if (player.RangeAttack < Afar || !IsGrounded || !_isLeaving && World.Time.Now < _leftAt + Stand) return 0;
        var now = _eyes.RoomAt(enemies, 0);
        var way = player.PlayerActionController.Dash.CanDash ? Far : Below;
        var (left, right) = (_eyes.RoomAt(enemies, -way), _eyes.RoomAt(enemies, way));
        var wasLeaving = _isLeaving;
        _isLeaving = now < player.RangeAttack * Elbow * (wasLeaving ? 2 : 1) && Math.Max(left, right) > now + 1;
        if (_isLeaving) return left > right ? -1 : 1;
        if (wasLeaving) _leftAt = World.Time.Now;
        return 0;
    }

    /// <summary>From here he hits nobody, whatever the reason.</summary>
    private void TryElsewhere()
    {
        if (_detour == 0) _detour = RandNumber.Random(0, 2) * 2 - 1;
        Run(_eyes.HasRoom(_detour) ? _detour : -_detour);
        IsJump |= IsGrounded;
        if (World.Time.Now < _lastHit + Patience + Detour) return;
        _detour = 0;
        NoticeHit();
    }

    /// <summary>Nobody is there: on to the next ones, or to where they will be in reach.</summary>
    private void GoOn(ManagerModeBase battle)
    {
        if (battle.IsWayFree) Run(1);
        else if (battle.Zones.Find(static zone => zone.IsStarted && !zone.IsFinish).OrNull() is { } zone)
        {
            var way = (zone.Arena.Left + zone.Arena.Right) / 2 - player.Position2D.X;
            if (MathF.Abs(way) > 1) Run(MathF.Sign(way));
        }
    }

    private void Run(int side)
    {
        MoveInput = side;
        IsJump = !_eyes.HasRoom(side) && CanRise;
    }

    /// <summary>The strongest that is worth it comes first.</summary>
    private SkillInput ReadySkill(EnemyController enemy, Vector2 way, IReadOnlyList<EnemyController> enemies)
    {
        for (var skill = SkillInput.Skill4; skill >= SkillInput.Skill1; skill--)
        {
            if (!player.SkillController.CanUseSkill((int)skill)) continue;
            var active = player.SkillController.GetSkillActive((int)skill)!;
            if (!IsGrounded && !active.CanUseInAir) continue;
            if (skill == SkillInput.Skill4 && !enemy.IsSpecial && !enemy.IsBoss && _eyes.Count(enemies, Far) < Crowd) continue;
            if (MathF.Abs(way.X) < SkillSense.Reach(active) && MathF.Abs(way.Y) < Math.Max(Above, SkillSense.Height(active))) return skill;
        }
        return SkillInput.None;
    }
}
