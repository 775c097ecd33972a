namespace Eightfold;

/// <summary>Actions and skills of a hero. Creates them from their templates, and forwards the hero's animation events to them.</summary>
public sealed class PlayerActionController : SceneComponent
{
    /// <summary>Slot of the skill that a hero uses automatically after being switched in.</summary>
    private const SkillSlot SwitchInSlot = SkillSlot.Skill2;

    /// <summary>Id of the skill in that slot. Heroes who haven't learned it also use it when switched in.</summary>
    private const int SwitchInSkillId = 4;

    /// <summary>Highest id of an active skill.</summary>
    private const int MaxActiveSkillId = 10;

    private readonly List<BaseAction> _actions = [];
    private readonly Dictionary<SkillSlot, ActiveSkill> _skills = [];
    private PlayerController _hero = null!;
    private ActiveSkill? _unlearnedSwitchInSkill;

    public BaseMove Move { get; private set; } = null!;

    public BaseDash Dash { get; private set; } = null!;

    public BaseJump Jump { get; private set; } = null!;

    public BaseAttack Attack { get; private set; } = null!;

    public BaseAirAttack AirAttack { get; private set; } = null!;

    public BaseDashAttack DashAttack { get; private set; } = null!;

    /// <summary>Attack that replaces the ground attack while the hero crouches; null for heroes who can't attack then.</summary>
    public BaseAttack? CrouchAttack { get; private set; }

    public IReadOnlyCollection<ActiveSkill> Skills => _skills.Values;

    /// <summary>Number of times that the hero has used a skill, including skills on switching in.</summary>
    public int SkillUseCount { get; private set; }

    public int DashAttackUseCount { get; private set; }

    private BaseAttack GroundAttack => _hero.PlayerState.IsCrouching && CrouchAttack != null ? CrouchAttack : Attack;

    /// <summary>Creates the hero's actions from their templates. They receive animation events in the order of their creation.</summary>
    public void Load(PlayerController hero)
    {
        _hero = hero;
        foreach (var action in _actions) action.Object.Destroy();
        _actions.Clear();
        _skills.Clear();
        _unlearnedSwitchInSkill = null;
        Move = Load<BaseMove>(HeroActionType.Move);
        Dash = Load<BaseDash>(HeroActionType.Dash);
        Jump = Load<BaseJump>(HeroActionType.Jump);
        LoadSkills();
        Attack = Load<BaseAttack>(HeroActionType.Attack);
        AirAttack = Load<BaseAirAttack>(HeroActionType.AirAttack);
        DashAttack = Load<BaseDashAttack>(HeroActionType.DashAttack);
    }

    /// <summary>Allows the hero to attack while crouching.</summary>
    public void LoadCrouchAttack() => CrouchAttack = Load<BaseAttack>(HeroActionType.SitAttack);

    /// <summary>Adds a skill, replacing the one in the same slot.</summary>
    public void AddSkill(ActiveSkill skill)
    {
        Add(skill);
        _skills[skill.Slot] = skill;
    }

    [return: AliveOrNull]
    public ActiveSkill? GetSkill(SkillSlot slot) => _skills.GetValueOrDefault(slot).OrNull();

    /// <summary>
    /// Starts a skill if it is ready and no other action is in progress. It can only interrupt a dash attack. A failed
    /// attempt doesn't start the cooldown.
    /// </summary>
    public bool UseSkill(SkillSlot slot)
    {
        if (GetSkill(slot) is not { } skill || !TryUse(skill)) return false;
        TrackAction(BattleMetric.SkillCount, (int)slot);
        return true;
    }

    /// <summary>Starts the attack that fits the hero's state: on the ground, in the air or out of a dash.</summary>
    public bool StartAttack()
    {
        var isDash = _hero.PlayerState.IsDashing;
        DamagingAction attack = isDash ? DashAttack : _hero.State.IsGrounded ? GroundAttack : AirAttack;
        if (!attack.Execute()) return false;
        if (isDash) DashAttackUseCount++;
        return true;
    }

    /// <summary>Uses the skill for switching in. This doesn't start its cooldown.</summary>
    public void UseSwitchInSkill()
    {
        var skill = GetSkill(SwitchInSlot) ?? GetUnlearnedSwitchInSkill();
        if (skill == null) return;
        _hero.SetSwitchInSkillDamage(skill);
        if (TryUse(skill)) skill.EndCooldown();
    }

    /// <summary>Makes the dash and all skills ready at once.</summary>
    public void EndCooldowns()
    {
        foreach (var skill in _skills.Values) skill.EndCooldown();
        Dash.EndCooldown();
    }

    /// <summary>Reports an action of the player's hero to the statistics of the battle.</summary>
    internal void TrackAction(BattleMetric metric, int value = 0)
    {
        if (!_hero.IsBot) ManagerModeBase.Instance?.RecordForAnalytics(metric, value);
    }

    internal void OnAnimationStart(TrackEntry entry)
    {
        foreach (var action in _actions) action.OnAnimationStart(entry);
    }

    internal void OnAnimationEnd(TrackEntry entry)
    {
        foreach (var action in _actions) action.OnAnimationEnd(entry);
    }

    internal void OnAnimationComplete(TrackEntry entry)
    {
        foreach (var action in _actions) action.OnAnimationComplete(entry);
    }

    internal void OnAnimationEvent(TrackEntry entry, string name)
    {
        foreach (var action in _actions) action.OnAnimationEvent(entry, name);
    }

    /// <summary>Creates the active skills that the hero has learned.</summary>
    private void LoadSkills()
    {
        if (CharacterSkills.Of(_hero.Id) is not { } skills) return;
        foreach (var (id, level) in _hero.PlayerHero.LevelsBySkill)
            if (id <= MaxActiveSkillId && skills.GetSkillType(id) == SkillKind.SkillActive && CreateSkill(id, Math.Max(0, level)) is { } skill)
                AddSkill(skill);
    }

    [return: AliveOrNull]
    private ActiveSkill? CreateSkill(int id, int level)
    {
        if (GameAssetPaths.HeroSkillTemplate.Get<Template>(_hero.Id, id) is not { } template) return null;
        var skill = template.Create(Transform).Get<ActiveSkill>()!;
        skill.Level = level;
        return skill;
    }

    /// <summary>Returns the skill for switching in, for a hero who hasn't learned it. Creates it on first use.</summary>
    [return: AliveOrNull]
    private ActiveSkill? GetUnlearnedSwitchInSkill()
    {
        if (_unlearnedSwitchInSkill == null && CreateSkill(SwitchInSkillId, level: 1) is { } skill) Add(_unlearnedSwitchInSkill = skill);
        return _unlearnedSwitchInSkill.OrNull();
    }

    private bool TryUse(ActiveSkill skill)
    {
        var isUsed = _hero.State is { IsUsingSkill: false, IsAirAttacking: false, IsAttacking: false }
            // A skill that was started by switching in may interrupt a dash if the hero hasn't learned it.
            && (!_hero.PlayerState.IsDashing || skill == _unlearnedSwitchInSkill)
            && !_hero.IsStunned()
            && (_hero.State.IsGrounded || skill.CanUseInAir)
            && skill.IsReady
            && skill.Execute();
        if (isUsed) SkillUseCount++;
        return isUsed;
    }

    /// <summary>Creates an action from the hero's own template, or else from the common one.</summary>
    private T Load<T>(HeroActionType type) where T : BaseAction
    {
        var template = GameAssetPaths.HeroActionTemplate.Get<Template>(_hero.Id, type.ToString()) ?? World.Assets.Template($"Player/skill/{type}")!;
        var action = template.Create(Transform).Get<T>()!;
        Add(action);
        return action;
    }

    private void Add(BaseAction action)
    {
        _actions.Add(action);
        action.Init(_hero);
    }
}
