namespace Eightfold;

/// <summary>A stage in a hero's land. On some he waits himself: whoever beats him has won, whoever else is left.</summary>
public sealed class ManagerHeroBoostMode : ManagerStageMode
{
    /// <summary>He lets his guest come so near.</summary>
    private const float Near = 11;

    /// <summary>The costumes of the heroes, in their order.</summary>
    private const int FirstCostume = 100;

    /// <summary>One of each button.</summary>
    private static readonly int[] Skills = [1, 4, 7], LastSkills = [1, 4, 7, 10];

    private readonly List<BaseCharacterController> _foes = [];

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

    protected override LandStage Trial => new(Land.OfHeroes[0], CampaignConfig.FirstStage + 4);

    /// <summary>His health.</summary>
    [FromTemplate] private SceneObject Opponent { get; set; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        Opponent.ActiveSelf = Land.HasDuel(FullStageId);
        if (!Opponent.ActiveSelf) return;
        var isLast = HandOver.StageId == UtilityGame.MAX_STAGE_IN_MAP;
        var record = new PlayerHero(Land.HeroId) { Skin = isLast ? FirstCostume + Land.HeroId : -1 };
        foreach (var skill in isLast ? LastSkills : Skills) record.UpgradeSkill(skill);
        UserAIInGame.DataPlay.ListPlayerHero.Add(record);
        var hero = BringOpponent(record, elo: 0);
        hero.ModifierBridge.ApplyModifier(Waves.Buff.GetModifier());
        hero.Object.ActiveSelf = false;
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        if (HeroAI == null) return;
        foreach (var hero in UserInGame.Controllers) hero.PlayerTag!.ActiveSelf = true;
        BeginOpponent();
        HeroAI!.Holds.Request(this, Hold.Deaf);
    }

    protected override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (HeroAI != null && MathF.Abs(HeroAI!.Position2D.X - UserInGame.CurrentController.Position2D.X) < Near) HeroAI.Holds.Release(this);
    }

    protected override bool? Judge(bool isTimeOver)
    {
        if (HeroAI == null) return base.Judge(isTimeOver);
        if (HeroAI.State.IsDead) return true;
        // He comes alone: that nobody else is there decides nothing.
        return base.Judge(isTimeOver) == false ? false : null;
    }
}
