using System.Numerics;

namespace Eightfold;

/// <summary>
/// Battle in a hero's land. In some stages, this hero is the final opponent: defeating him wins the battle, even if
/// other enemies are left.
/// </summary>
public sealed class ManagerHeroBoostMode : ManagerStageMode
{
    /// <summary>Distance at which the waiting opponent notices the player's hero, in world units.</summary>
    private const float Near = 11;

    /// <summary>Start position from the left edge of the last arena, for stages without other enemies.</summary>
    private const float InsideArena = 1.5f;

    private readonly List<BaseCharacterController> _foes = [];

    /// <summary>Whether the opponent hasn't noticed the player's hero yet.</summary>
    private bool _isWaiting;

    /// <summary>Whether the player's last hero has died in this frame.</summary>
    private bool _isLost;

    /// <summary>Land that is used if developers start the scene directly.</summary>
    public string LandName { get; set; } = Land.HeroLands[0].Name;

    public override IReadOnlyList<BaseCharacterController> Foes
    {
        get
        {
            _foes.Clear();
            _foes.AddRange(base.Foes);
            if (HeroAI != null) _foes.Add(HeroAI);
            return _foes;
        }
    }

    protected override LandStage Trial => new(Land.ByName(LandName), CampaignConfig.FirstStage + 4);

    /// <summary>AI table of the opponent. Higher difficulties use those of stronger arena opponents.</summary>
    private static HeroAIData? Habits => GameLoaders.HeroAIData.Get(2 * (int)HandOver.TypeLevelMap - 1, Land.HeroId);

    /// <summary>The opponent's health bar.</summary>
    [FromTemplate] private SceneObject Opponent { get; set; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        Opponent.ActiveSelf = Land.HasRival(FullStageId);
        if (!Opponent.ActiveSelf) return;
        var record = Land.CreateRival(HandOver.StageId);
        UserAIInGame.DataPlay.ListPlayerHero.Add(record);
        var hero = BringOpponent(record, Habits);
        hero.ModifierBridge.ApplyModifier(Waves.RivalBuff.GetModifier());
        hero.Object.ActiveSelf = false;
        if (Waves.EnemyIds.Any()) return;
        foreach (var guest in UserInGame.Controllers) guest.SetPosition(new Vector3(Map.OnGround(Map.SpawnPoints[^1].Arena.Left + InsideArena), 0));
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        if (HeroAI == null) return;
        foreach (var hero in UserInGame.Controllers) hero.PlayerTag!.ActiveSelf = true;
        BeginOpponent();
        HeroAI.Holds.Request(this, Hold.Deaf);
        _isWaiting = true;
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (!_isWaiting || IsFinishGame || !HasNoticed(HeroAI!)) return;
        _isWaiting = false;
        HeroAI!.Holds.Release(this);
        DuelView.Begin(this, Rig);
        Music.AnnounceRival(Land.HeroId);
    }

    /// <summary>Whether the player's hero is close, or has hurt the opponent from a distance.</summary>
    private bool HasNoticed(PlayerController rival) =>
        rival.Stat.Health.Percent < 1 || MathF.Abs(rival.Position2D.X - UserInGame.CurrentController.Position2D.X) < Near;

    protected override bool? Judge(bool isTimeOver)
    {
        if (HeroAI == null) return base.Judge(isTimeOver);
        if (HeroAI.State.IsDead) return true;
        // Defeating the other enemies doesn't decide the battle.
        var isLost = _isLost || base.Judge(isTimeOver) == false;
        _isLost = false;
        return isLost ? false : null;
    }

    /// <summary>Defers the defeat to the next check: if the opponent dies in the same frame, the player wins.</summary>
    protected override void OnPlayerDead(PlayerController hero)
    {
        if (HeroAI == null || hero.IsHeroAI || UserInGame.CanSwitchOnDie) base.OnPlayerDead(hero);
        else _isLost = true;
    }
}
