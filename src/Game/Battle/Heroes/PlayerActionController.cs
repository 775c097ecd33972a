namespace Eightfold;

/// <summary>The actions and skills of a hero. It tells each of them what the hero's animations do.</summary>
public sealed class PlayerActionController : SceneComponent
{
    /// <summary>The skill of a hero who comes in when the other one leaves.</summary>
    private const SkillActiveSlot SwitchSlot = SkillActiveSlot.Skill2;

    /// <summary>The same skill for who hasn't learned it yet.</summary>
    private const int SwitchSkillId = 4;

    /// <summary>No skill behind it has a button.</summary>
    private const int LastActiveId = 10;

    private readonly List<BaseAction> _actions = [];
    private readonly Dictionary<SkillActiveSlot, BaseSkillActive> _skills = [];
    private PlayerController _player = null!;
    private BaseSkillActive? _unlearned;

    public BaseMove Move { get; private set; } = null!;

    public BaseDash Dash { get; private set; } = null!;

    public BaseJump Jump { get; private set; } = null!;

    public BaseAttack Attack { get; private set; } = null!;

    public BaseAirAttack AirAttack { get; private set; } = null!;

    public BaseDashAttack DashAttack { get; private set; } = null!;

    /// <summary>Takes the place of his attack while he crouches, for who can do that.</summary>
    public BaseAttack? SitAttack { get; private set; }

    public IReadOnlyCollection<BaseSkillActive> SkillActives => _skills.Values;

    /// <summary>How often he has used one, that of his entrance among them.</summary>
    public int SkillCount { get; private set; }

    /// <summary>How often he has struck out of a dash.</summary>
    public int DashAttackCount { get; private set; }

    private BaseAttack GroundAttack => _player.PlayerState.IsSit && SitAttack != null ? SitAttack : Attack;

    /// <summary>Makes the actions of the hero from their templates. In this order they hear of animations.</summary>
    public void Load(PlayerController player)
    {
        _player = player;
        foreach (var action in _actions) action.Object.Destroy();
        _actions.Clear();
        _skills.Clear();
        _unlearned = null;
        Move = Load<BaseMove>(TypeAction.Move);
        Dash = Load<BaseDash>(TypeAction.Dash);
        Jump = Load<BaseJump>(TypeAction.Jump);
        LoadSkills();
        Attack = Load<BaseAttack>(TypeAction.Attack);
        AirAttack = Load<BaseAirAttack>(TypeAction.AirAttack);
        DashAttack = Load<BaseDashAttack>(TypeAction.DashAttack);
    }

    /// <summary>From now on he can strike while he crouches.</summary>
    public void SetSitAttack() => SitAttack = Load<BaseAttack>(TypeAction.SitAttack);

    /// <summary>Takes the place of a skill that has the same slot.</summary>
    public void AddSkillActive(BaseSkillActive skill)
    {
        Add(skill);
        _skills[skill.SlotActive] = skill;
    }

    [return: AliveOrNull]
    public BaseSkillActive? GetSkill(SkillActiveSlot slot) => _skills.GetValueOrDefault(slot).OrNull();

    /// <summary>Begins a skill, if the hero is free and it is ready. Otherwise it costs nothing.</summary>
    public bool UseSkill(SkillActiveSlot slot)
    {
        if (GetSkill(slot) is not { } skill || !Use(skill)) return false;
        Count(BattleEndTrackingParam.SkillCount, (int)slot);
        return true;
    }

    /// <summary>Strikes as he can now: on the ground, in the air or out of a dash.</summary>
    public bool Strike()
    {
        var isDash = _player.PlayerState.IsDash;
        BaseStrike strike = isDash ? DashAttack : _player.State.IsGrounded ? GroundAttack : AirAttack;
        if (!strike.Execute()) return false;
        if (isDash) DashAttackCount++;
        return true;
    }

    /// <summary>It doesn't have to be waited for afterwards.</summary>
    public void UseSwitchSkill()
    {
        var skill = GetSkill(SwitchSlot) ?? Unlearned();
        if (skill == null) return;
        _player.SetDamageSwitchSkill(skill);
        if (Use(skill)) skill.ResetUsedTime();
    }

    /// <summary>Every skill and the dash are ready at once.</summary>
    public void ResetAllCooldown()
    {
        foreach (var skill in _skills.Values) skill.ResetUsedTime();
        Dash.ResetDashLastTime();
    }

    /// <summary>A battle may want to know what its player does.</summary>
    internal void Count(BattleEndTrackingParam param, int value = 0)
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

    /// <summary>One for each active skill that he has learned.</summary>
    private void LoadSkills()
    {
        if (CharacterSkills.Of(_player.Id) is not { } skills) return;
        foreach (var (id, level) in _player.PlayerHero.Skills)
            if (id <= LastActiveId && skills.GetSkillType(id) == TypeSkillMastery.SkillActive && MakeSkill(id, Math.Max(0, level)) is { } skill)
                AddSkillActive(skill);
    }

    [return: AliveOrNull]
    private BaseSkillActive? MakeSkill(int id, int level)
    {
        if (GameLoaders.SkillActive.Get<Template>(_player.Id, id) is not { } template) return null;
        var skill = template.Create(Transform).Get<BaseSkillActive>()!;
        skill.Level = level;
        return skill;
    }

    /// <summary>His switch skill, made when it is needed for the first time.</summary>
    [return: AliveOrNull]
    private BaseSkillActive? Unlearned()
    {
        if (_unlearned == null && MakeSkill(SwitchSkillId, level: 1) is { } skill) Add(_unlearned = skill);
        return _unlearned.OrNull();
    }

    private bool Use(BaseSkillActive skill)
    {
        var isUsed = _player.State is { IsSkill: false, IsJumpAttack: false, IsAttack: false }
            // One who comes in dashing doesn't wait for that to end.
            && (!_player.PlayerState.IsDash || skill == _unlearned)
            && !_player.IsStunned()
            && (_player.State.IsGrounded || skill.CanUseInAir)
            && skill.IsReady
            && skill.Execute();
        if (isUsed) SkillCount++;
        return isUsed;
    }

    /// <summary>The hero's own template, or the one that all heroes share.</summary>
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
