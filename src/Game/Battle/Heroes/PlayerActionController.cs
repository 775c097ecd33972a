namespace Eightfold;

/// <summary>Actions and skills of a hero. Creates them from their templates, and forwards the hero's animation events to them.</summary>
public sealed class PlayerActionController : SceneComponent
{
    /// <summary>Slot of the skill that a hero uses automatically after being switched in.</summary>
    private const SkillActiveSlot SwitchInSlot = SkillActiveSlot.Skill2;

    /// <summary>Id of the skill in that slot. Heroes who haven't learned it also use it when switched in.</summary>
    private const int SwitchInSkillId = 4;

    /// <summary>Highest id of an active skill.</summary>
    private const int MaxActiveSkillId = 10;

    private readonly List<BaseAction> _actions = [];
    private readonly Dictionary<SkillActiveSlot, BaseSkillActive> _skills = [];
    private PlayerController _player = null!;
    private BaseSkillActive? _unlearnedSwitchInSkill;

    public BaseMove Move { get; private set; } = null!;

    public BaseDash Dash { get; private set; } = null!;

    public BaseJump Jump { get; private set; } = null!;

    public BaseAttack Attack { get; private set; } = null!;

    public BaseAirAttack AirAttack { get; private set; } = null!;

    public BaseDashAttack DashAttack { get; private set; } = null!;

    /// <summary>Attack that replaces the ground attack while the hero crouches; null for heroes who can't attack then.</summary>
    public BaseAttack? SitAttack { get; private set; }

    public IReadOnlyCollection<BaseSkillActive> SkillActives => _skills.Values;

    /// <summary>Number of times that the hero has used a skill, including skills on switching in.</summary>
    public int SkillCount { get; private set; }

    public int DashAttackCount { get; private set; }

    private BaseAttack GroundAttack => _player.PlayerState.IsSit && SitAttack != null ? SitAttack : Attack;

    /// <summary>Creates the hero's actions from their templates. They receive animation events in the order of their creation.</summary>
    public void Load(PlayerController player)
    {
        _player = player;
        foreach (var action in _actions) action.Object.Destroy();
        _actions.Clear();
        _skills.Clear();
        _unlearnedSwitchInSkill = null;
        Move = Load<BaseMove>(TypeAction.Move);
        Dash = Load<BaseDash>(TypeAction.Dash);
        Jump = Load<BaseJump>(TypeAction.Jump);
        LoadSkills();
        Attack = Load<BaseAttack>(TypeAction.Attack);
        AirAttack = Load<BaseAirAttack>(TypeAction.AirAttack);
        DashAttack = Load<BaseDashAttack>(TypeAction.DashAttack);
    }

    /// <summary>Allows the hero to attack while crouching.</summary>
    public void SetSitAttack() => SitAttack = Load<BaseAttack>(TypeAction.SitAttack);

    /// <summary>Adds a skill, replacing the one in the same slot.</summary>
    public void AddSkillActive(BaseSkillActive skill)
    {
        Add(skill);
        _skills[skill.SlotActive] = skill;
    }

    [return: AliveOrNull]
    public BaseSkillActive? GetSkill(SkillActiveSlot slot) => _skills.GetValueOrDefault(slot).OrNull();

    /// <summary>Starts a skill if it is ready and no other action is in progress. A failed attempt doesn't start the cooldown.</summary>
    public bool UseSkill(SkillActiveSlot slot)
    {
        if (GetSkill(slot) is not { } skill || !TryUse(skill)) return false;
        TrackAction(BattleEndTrackingParam.SkillCount, (int)slot);
        return true;
    }

    /// <summary>Starts the attack that fits the hero's state: on the ground, in the air or out of a dash.</summary>
    public bool StartAttack()
    {
        var isDash = _player.PlayerState.IsDash;
        DamagingAction attack = isDash ? DashAttack : _player.State.IsGrounded ? GroundAttack : AirAttack;
        if (!attack.Execute()) return false;
        if (isDash) DashAttackCount++;
        return true;
    }

    /// <summary>Uses the skill for switching in. This doesn't start its cooldown.</summary>
    public void UseSwitchSkill()
    {
        var skill = GetSkill(SwitchInSlot) ?? GetUnlearnedSwitchInSkill();
        if (skill == null) return;
        _player.SetDamageSwitchSkill(skill);
        if (TryUse(skill)) skill.ResetUsedTime();
    }

    /// <summary>Makes the dash and all skills ready at once.</summary>
    public void ResetAllCooldown()
    {
        foreach (var skill in _skills.Values) skill.ResetUsedTime();
        Dash.ResetDashLastTime();
    }

    /// <summary>Reports an action of the player's hero to the statistics of the battle.</summary>
    internal void TrackAction(BattleEndTrackingParam param, int value = 0)
    {
        if (!_player.IsHeroAI) ManagerModeBase.Instance?.BattleEndTrackingUpdate(param, value);
    }

    internal void StartAnimation(TrackEntry entry)
    {
        foreach (var action in _actions) action.StartAnimationPlayer(entry);
    }

    internal void EndAnimation(TrackEntry entry)
    {
        foreach (var action in _actions) action.EndAnimationPlayer(entry);
    }

    internal void CompleteAnimation(TrackEntry entry)
    {
        foreach (var action in _actions) action.CompleteAnimationPlayer(entry);
    }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        foreach (var action in _actions) action.HandleEventPlayer(entry, name);
    }

    /// <summary>Creates the active skills that the hero has learned.</summary>
    private void LoadSkills()
    {
        if (CharacterSkills.Of(_player.Id) is not { } skills) return;
        foreach (var (id, level) in _player.PlayerHero.Skills)
            if (id <= MaxActiveSkillId && skills.GetSkillType(id) == TypeSkillMastery.SkillActive && CreateSkill(id, Math.Max(0, level)) is { } skill)
                AddSkillActive(skill);
    }

    [return: AliveOrNull]
    private BaseSkillActive? CreateSkill(int id, int level)
    {
        if (GameLoaders.SkillActive.Get<Template>(_player.Id, id) is not { } template) return null;
        var skill = template.Create(Transform).Get<BaseSkillActive>()!;
        skill.Level = level;
        return skill;
    }

    /// <summary>Returns the skill for switching in, for a hero who hasn't learned it. Creates it on first use.</summary>
    [return: AliveOrNull]
    private BaseSkillActive? GetUnlearnedSwitchInSkill()
    {
        if (_unlearnedSwitchInSkill == null && CreateSkill(SwitchInSkillId, level: 1) is { } skill) Add(_unlearnedSwitchInSkill = skill);
        return _unlearnedSwitchInSkill.OrNull();
    }

    private bool TryUse(BaseSkillActive skill)
    {
        var isUsed = _player.State is { IsSkill: false, IsJumpAttack: false, IsAttack: false }
            // A skill that was started by switching in may interrupt a dash if the hero hasn't learned it.
            && (!_player.PlayerState.IsDash || skill == _unlearnedSwitchInSkill)
            && !_player.IsStunned()
            && (_player.State.IsGrounded || skill.CanUseInAir)
            && skill.IsReady
            && skill.Execute();
        if (isUsed) SkillCount++;
        return isUsed;
    }

    /// <summary>Creates an action from the hero's own template, or else from the common one.</summary>
    private T Load<T>(TypeAction type) where T : BaseAction
    {
        var template = GameLoaders.Action.Get<Template>(_player.Id, type.ToString()) ?? World.Assets.Template($"Player/skill/{type}")!;
        var action = template.Create(Transform).Get<T>()!;
        Add(action);
        return action;
    }

    private void Add(BaseAction action)
    {
        _actions.Add(action);
        action.Init(_player);
    }
}
