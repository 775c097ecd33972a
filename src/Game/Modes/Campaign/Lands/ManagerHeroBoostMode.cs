using System.Numerics;

namespace Eightfold;

/// <summary>A stage in a land beside the campaign. On some its hero waits himself: whoever beats him has won, whoever else is left.</summary>
public sealed class ManagerHeroBoostMode : ManagerStageMode
{
    /// <summary>He lets his guest come so near.</summary>
    private const float Near = 11;

    /// <summary>There is nothing on the way to him: his guest begins where the last arena does.</summary>
    private const float InsideArena = 1.5f;

    private readonly List<BaseCharacterController> _foes = [];

    /// <summary>He stands there, and hasn't noticed his guest.</summary>
    private bool _isWaiting;

    /// <summary>The last of his guests has just fallen.</summary>
    private bool _isLost;

    /// <summary>Where it is fought when the scene is tried by itself.</summary>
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

    /// <summary>On harder forms he fights as the better ones in the arena do.</summary>
    private static HeroAIData? Habits => GameLoaders.HeroAIData.Get(2 * (int)HandOver.TypeLevelMap - 1, Land.HeroId);

    /// <summary>His health.</summary>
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

    /// <summary>Who is struck from afar doesn't wait any longer.</summary>
    private bool HasNoticed(PlayerController rival) =>
        rival.Stat.Health.Percent < 1 || MathF.Abs(rival.Position2D.X - UserInGame.CurrentController.Position2D.X) < Near;

    protected override bool? Judge(bool isTimeOver)
    {
        if (HeroAI == null) return base.Judge(isTimeOver);
        if (HeroAI.State.IsDead) return true;
        // That nobody else is there any more decides nothing.
        var isLost = _isLost || base.Judge(isTimeOver) == false;
        _isLost = false;
        return isLost ? false : null;
    }

    /// <summary>Who falls in the same moment as he does has beaten him: that is seen once the moment is over.</summary>
    protected override void OnPlayerDead(PlayerController hero)
    {
        if (HeroAI == null || hero.IsHeroAI || UserInGame.CanSwitchOnDie) base.OnPlayerDead(hero);
        else _isLost = true;
    }
}
