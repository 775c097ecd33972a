using System.Numerics;

namespace Eightfold;

/// <summary>
/// Battle in the land of a hero or event. In some stages, the land's hero is the final opponent: defeating him wins the
/// battle, even if other enemies are left.
/// </summary>
public sealed class HeroLandBattle : StageBattle
{
    /// <summary>Distance at which the waiting opponent notices the player's hero, in world units.</summary>
    private const float NoticeDistance = 11;

    /// <summary>
    /// Distance of the heroes' start position from the left edge of the last arena, in world units. It applies to
    /// stages whose only opponent is the land's hero.
    /// </summary>
    private const float StartOffsetX = 1.5f;

    private readonly List<BaseCharacterController> _opponents = [];

    /// <summary>Whether the opponent hasn't noticed the player's hero yet.</summary>
    private bool _isWaiting;

    /// <summary>Whether the player's last hero has died in this frame.</summary>
    private bool _hasLastHeroDied;

    /// <summary>Land that is used if developers start the scene directly.</summary>
    public string LandName { get; set; } = Land.HeroLands[0].Name;

    public override IReadOnlyList<BaseCharacterController> Opponents
    {
        get
        {
            _opponents.Clear();
            _opponents.AddRange(base.Opponents);
            if (CurrentOpponent != null) _opponents.Add(CurrentOpponent);
            return _opponents;
        }
    }

    protected override LandStage TestStage => new(Land.ByName(LandName), CampaignConfig.FirstStageId + 4);

    /// <summary>AI table of the opponent. Higher difficulties use those of stronger arena opponents.</summary>
    private static BotDecisionTable? OpponentAI => GameAssetPaths.HeroAIData.Get(2 * (int)BattleParameters.Difficulty - 1, Land.HeroId);

    /// <summary>The opponent's health bar.</summary>
    [FromTemplate] private SceneObject OpponentHealthBar { get; set; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        OpponentHealthBar.ActiveSelf = Land.HasRival(FullStageId);
        if (!OpponentHealthBar.ActiveSelf) return;
        var record = Land.CreateRival(BattleParameters.StageId);
        OpponentTeam.Data.Heroes.Add(record);
        var hero = CreateOpponent(record, OpponentAI);
        hero.ModifierRouter.ApplyModifier(Waves.RivalBuff.GetModifier());
        hero.Object.ActiveSelf = false;
        if (Waves.EnemyIds.Any()) return;
        foreach (var ownHero in PlayerTeam.Heroes) ownHero.SetPosition(new Vector3(Map.GroundAt(Map.Arenas[^1].Arena.Left + StartOffsetX), 0));
    }

    protected override void StartFight()
    {
        base.StartFight();
        if (CurrentOpponent == null) return;
        foreach (var hero in PlayerTeam.Heroes) hero.PlayerTag!.ActiveSelf = true;
        ActivateOpponent();
        CurrentOpponent.Statuses.Request(this, UnitStatus.InputBlocked);
        _isWaiting = true;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (!_isWaiting || IsFightInactive || !HasNoticedHero(CurrentOpponent!)) return;
        _isWaiting = false;
        CurrentOpponent!.Statuses.Release(this);
        DuelCamera.Begin(this, Rig);
        Music.PlayDuelTheme(Land.HeroId);
    }

    /// <summary>Whether the player's hero is close, or has hurt the opponent from a distance.</summary>
    private bool HasNoticedHero(PlayerController opponent) =>
        opponent.Stats.Health.Fraction < 1 || MathF.Abs(opponent.Position2D.X - PlayerTeam.CurrentHero.Position2D.X) < NoticeDistance;

    protected override bool? GetOutcome(bool isTimeOver)
    {
        if (CurrentOpponent == null) return base.GetOutcome(isTimeOver);
        if (CurrentOpponent.State.IsDead) return true;
        // Defeating the other enemies doesn't decide the battle.
        var isLost = _hasLastHeroDied || base.GetOutcome(isTimeOver) == false;
        _hasLastHeroDied = false;
        return isLost ? false : null;
    }

    /// <summary>Defers the defeat to the next check: if the opponent dies in the same frame, the player wins.</summary>
    protected override void OnHeroKilled(PlayerController hero)
    {
        if (CurrentOpponent == null || hero.IsBot || PlayerTeam.CanReplaceDeadHero) base.OnHeroKilled(hero);
        else _hasLastHeroDied = true;
    }
}
