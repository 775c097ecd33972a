namespace Eightfold;

/// <summary>Loading screen with a hero lit in the hero's colour, a tip, and the loading progress.</summary>
public sealed class ControlUILoading : SceneComponent
{
    /// <summary>Exclusive upper limit for the number of the random tip. Tips are numbered from 1.</summary>
    public int TipNumberLimit { get; set; }

    /// <summary>Light colour by hero rig. One of the heroes is chosen at random, and only the rig of that hero is loaded.</summary>
    public Dictionary<string, Color> Glows { get; } = [];

    /// <summary>Sprites that are tinted in the hero's colour. Their own colour sets their brightness.</summary>
    public List<SpriteRenderer> Tinted { get; set; } = [];

    [FromTemplate] private SceneLight Light { get; set; } = null!;
    /// <summary>Floating dust around the hero.</summary>
    [FromTemplate] private ParticleEmitter Motes { get; set; } = null!;
    [FromTemplate] private Skeleton Hero { get; set; } = null!;

    /// <summary>Covers the hero until its rig is loaded.</summary>
    [FromTemplate] private ShowHideAnimation Dark { get; set; } = null!;

    [FromTemplate] private Text TipText { get; set; } = null!;
    [FromTemplate] private ProgressBar Bar { get; set; } = null!;

    protected override void OnCreated()
    {
        var (hero, glow) = Glows.ElementAt(RandNumber.Random(0, Glows.Count));
        Motes.Color = Light.Color = glow;
        foreach (var sprite in Tinted) sprite.Color *= glow;
        Hero.Data = World.Assets.Get<SkeletonData>(hero);
        Hero.Play(0, "home", loop: true);
    }

    protected override void OnActivated()
    {
        TipText.Content = $"tip_{RandNumber.Random(1, TipNumberLimit)}".Localize();
        After(Wait.For(() => Hero.Data!.IsReady), () => Dark.Hide());
    }

    protected override void OnEveryFrame() => Bar.Fill = LoadingScreen.Progress;
}
