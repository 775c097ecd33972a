namespace Eightfold;

/// <summary>What the player looks at while a scene is loaded: a hero in the light of the hero's colour, a tip, and the progress.</summary>
public sealed class ControlUILoading : SceneComponent
{
    /// <summary>One more than there are tips.</summary>
    public int TipCount { get; set; }

    /// <summary>The heroes that may stand there, by their rigs. Only the chosen one is loaded.</summary>
    public Dictionary<string, Color> Glows { get; } = [];

    /// <summary>The parts of the picture that take the hero's colour; their own says how bright they are.</summary>
    public List<SpriteRenderer> Tinted { get; set; } = [];

    [FromTemplate] private SceneLight Light { get; set; } = null!;
    [FromTemplate] private ParticleEmitter Motes { get; set; } = null!;
    [FromTemplate] private Skeleton Hero { get; set; } = null!;
    [FromTemplate] private Appearance Dark { get; set; } = null!;
    [FromTemplate] private Text LbTip { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;

    protected override void OnCreated()
    {
        var (hero, glow) = Glows.ElementAt(RandNumber.Random(0, Glows.Count));
        Motes.Color = Light.Color = glow;
        foreach (var picture in Tinted) picture.Color *= glow;
        Hero.Data = World.Assets.Get<SkeletonData>(hero);
        Hero.Set(0, "home", loop: true);
    }

    protected override void OnActivated()
    {
        LbTip.Content = $"tip_{RandNumber.Random(1, TipCount)}".Localize();
        After(Wait.For(() => Hero.Data!.IsReady), () => Dark.Hide());
    }

    protected override void OnEveryFrame() => Bar.Fill = Loading.Progress;
}
