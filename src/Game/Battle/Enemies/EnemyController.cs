using System.Numerics;

namespace Eightfold;

/// <summary>An enemy. Whom it sees it walks up to and strikes; its template says how.</summary>
public class EnemyController : BaseCharacterController, IDamage
{
    private const float Sight = 12;

    /// <summary>Who is higher up is out of reach.</summary>
    private const float Height = 2.2f;

    /// <summary>Nobody stands inside of anybody; in each step two give way this much.</summary>
    private const float Room = 1.6f;
    private const float GivesWay = 0.025f;

    private static readonly Collider[] Near = new Collider[12];

    private readonly DamageAttacker _package = new();
    private MeleeController _reach = null!;
    private TrackEntry? _blow;
    private double _restsUntil;

    /// <summary>The attack in numbers; without one it hurts nobody.</summary>
    private InfoSkill? _attackInfo;

    private EnemySpineController Body => (EnemySpineController)SpineController;

    /// <summary>Another one stands in its way.</summary>
    private bool _waits;

    public int Level { get; set; } = 1;

    /// <summary>An elite.</summary>
    public bool IsSpecial { get; set; }

    public PlayerController? Target { get; set; }

    public AttackStep Attack { get; set; } = new();

    /// <summary>What comes off when it is killed hard.</summary>
    public SplitPart? SplitPart { get; set; }

    public HealthBloodBar? HealthBar { get; set; }

    public override bool CanHurt => !State.IsDead && !IsShowTime;

    /// <summary>It has somebody to go to.</summary>
    public virtual bool IsUnitInSight => MathF.Abs(WayToTarget.X) <= Sight;

    public virtual bool IsUnitInAttackRange => MathF.Abs(WayToTarget.X) < _attackInfo?.MaxRange && MathF.Abs(WayToTarget.Y) < Height;

    /// <summary>It is rested, and on its feet.</summary>
    public virtual bool IsAttackAvailable => _restsUntil <= World.Time.Now && State.IsGrounded;

    /// <summary>It can't be told anything else before it is done.</summary>
    public virtual bool IsDoingAnyBlockingAction => State.IsAttack;

    /// <summary>Nobody to fight is far away.</summary>
    private Vector2 WayToTarget => Target.OrNull() is { State.IsDead: false } target ? target.Position2D - Position2D : new Vector2(2 * Sight, 0);

    public override void UpdateInfo()
    {
        var (stat, config) = (new StatEnemyController(this), Loaders.StatEnemyConfig.Get(Id)!.GetStatEnemyConfig(IsSpecial));
        Stat = stat;
        stat.InitStats(config.GetListStat(Level, 0, 1));
        stat.InitEndurance(config.Endurance, Level, IsSpecial);
        RenewModifierReceiver();
        _attackInfo = Loaders.SkillEnemies.Get()!.GetSkillEnemy(Id, slot: 0, DataSceneManager.Instance.TypeLevelMap, IsSpecial);
        (_package.ListModifierDamage, _package.ListEffect) = (_attackInfo?.Damages ?? [], _attackInfo?.Effects ?? []);
    }

    /// <summary>Another life: it comes out of the ground, or wherever its kind comes from.</summary>
    public override void OnSpawn()
    {
        base.OnSpawn();
        SetDead(false);
        State.IsAttack = false;
        SplitPart.OrNull()?.Reset();
        UpdateInfo();
        SpineController.CallAnimAppear();
        SetShowTime(SpineController.IsAnimAppear);
    }

    public override void UpdateCharacter()
    {
        if (State.IsDead || IsStunned() || IsShowTime) return;
        Movement.MoveHorizontal(0);
        if (!IsDoingAnyBlockingAction) Decide();
        Movement.Move();
    }

    /// <summary>Turns to whom it fights.</summary>
    public virtual void FacingToEnemy() => SetPlayerFlip(WayToTarget.X < 0);

    public void FixedUpdateCharacter()
    {
        if (State is { IsDead: false, IsGrounded: true }) MakeRoom();
        Movement.BaseFixUpdate();
    }

    /// <summary>Valid until the next call.</summary>
    public DamageAttacker GetDamage(int index)
    {
        (_package.Unit, _package.StatCollection) = (this, Stat.StatCollection);
        return _package;
    }

    public override void StopAllActions() => EndAttack();

    public override void SetAnimIdle() => SpineController.Idle();

    public override void ShowHit(FinalDamage damage, DamageController? source, Vector2 place, Vector3 direction)
    {
        base.ShowHit(damage, source, place, direction);
        if (source == null) return;
        if (source!.CharacterController.OrNull() is PlayerController hero) hero.SoundController.OrNull()?.Play(source.Weight == HitWeight.Heavy ? "hit_heavy" : damage.IsCritical ? "hit_critical" : "hit");
        if (IsCCImmune) return;
        // Whoever is killed by a blow flies, however light it was.
        var isThrown = source.Weight == HitWeight.Heavy || damage.Total >= Stat.Health.Value;
        if (isThrown) KnockAway(HitWeight.Heavy, direction.X < 0);
        // Who has drawn back to strike isn't stopped by a light blow: one has to go out of the way, or hit harder.
        else if (source.Weight != HitWeight.Light || !State.IsAttack) HitReaction.Flinch(source.Weight, direction.X < 0);
    }

    public override void OnHeathChange(float percent, float percentBefore)
    {
        base.OnHeathChange(percent, percentBefore);
        if (percent == percentBefore) return;
        if (IsSpecial || IsBoss) this.PostEvent(EventID.ShowHealthEnemy, this);
        else HealthBar.OrNull()?.Show(percent, percentBefore);
    }

    public override void OnDead(Vector3 direction)
    {
        var isThrown = HitReaction.IsDown;
        EndAttack();
        base.OnDead(direction);
        PlayDead(isThrown);
        if (isThrown) SplitPart.OrNull()?.Release(this, direction.X < 0, LinksHelper.SplitPartForcePower, LinksHelper.SplitPartForceRotatePower);
        this.PostEvent(EventID.KillEnemy, this);
        Object.Get<SpawnOnDead>().OrNull()?.Spawn(this);
    }

    /// <param name="isRunning">It is thrown.</param>
    public override void PlayDead(bool isRunning)
    {
        if (isRunning && SpineController.View.AnimDie2 != "") Body.Fall();
        else SpineController.CallAnimDie();
    }

    public override void SetAnimDieLanding() => Body.Land();

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (entry != _blow) return;
        switch (name)
        {
            case "hit_on": _reach.Begin(Attack.Blows[0], this, this, 0); break;
            case "hitstop": _reach.Stop(); break;
            case "hit_off": _reach.End(); break;
        }
    }

    internal void EndAnimation(TrackEntry entry)
    {
        if (entry == _blow) EndAttack();
    }

    protected override SpineController CreateSpineController() => new EnemySpineController(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        (TypePlayer, IsEnemy) = (TypeCharacter.Enemy, true);
        _reach = Object.GetInChildren<MeleeController>(includeInactive: true)!;
    }

    /// <summary>Goes aside for whoever stands in the same place.</summary>
    private void MakeRoom()
    {
        var way = 0f;
        _waits = false;
        var count = World.Collisions.OverlapCircle(Position2D + Vector2.UnitY, Room / 2, Near, GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
            if (Near[i].Unit() is { State.IsDead: false } other && other != this)
            {
                var side = other.Transform.Position.X < Transform.Position.X ? -1 : 1;
                way -= side * GivesWay;
                _waits |= side == Movement.DirX;
            }
        if (way != 0) Movement.MoveToWithPhysicsCheck(new Vector2(Math.Clamp(way, -GivesWay, GivesWay), 0));
    }

    private void Decide()
    {
        if (IsUnitInAttackRange && IsAttackAvailable) Strike();
        else if (IsUnitInAttackRange || _waits || !IsUnitInSight) SetAnimIdle();
        else Walk();
    }

    private void Walk()
    {
        FacingToEnemy();
        Movement.MoveHorizontal(Movement.DirX * Stat.WalkSpeed.Value / Stat.MoveSpeed.Value);
        SpineController.Walk();
    }

    private void Strike()
    {
        FacingToEnemy();
        State.IsAttack = true;
        _blow = SpineController.SetAnimation(SpineController.AttackTrack, Attack.Animation);
        if (Attack.Advance is { } advance) Movement.AddForceOverTime(advance, ForceType.X, State.FlipChar);
    }

    private void EndAttack()
    {
        if (!State.IsAttack) return;
        (State.IsAttack, _blow) = (false, null);
        _restsUntil = World.Time.Now + (_attackInfo?.TimeCooldown ?? 0) * RandNumber.Random(0.7f, 1.3f);
        _reach.End();
        if (Attack.Advance is not null) Movement.ClearListForceOnCollide(ForceType.X);
    }
}
