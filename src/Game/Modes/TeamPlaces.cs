namespace Eightfold;

/// <summary>The one or two heroes who fight in a mode. A press leads to where they are chosen.</summary>
public sealed class TeamPlaces : SceneComponent
{
    private const int Nobody = -1;

    public TypeMode Mode { get; set; } = TypeMode.PVEMode;

    /// <summary>Told when somebody else stands there.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private ItemChoseChar[] Places { get; set; } = [];

    /// <summary>Somebody could stand where nobody does.</summary>
    [FromTemplate] private SceneObject? Free { get; set; }

    private static PlayerHeroes? Heroes => DataAccountPlayer.PlayerHeroes;

    public void Choose() => ModuleUISwitchHero.Open(Mode, () =>
    {
        Show();
        Changed?.Invoke();
    });

    protected override void OnCreated()
    {
        foreach (var place in Places) place.Object.Get<Button>()!.Clicked.Add(_ => Choose());
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (Heroes?.GetFormation(Mode) is not { } team) return;
        for (var i = 0; i < Places.Length; i++) Places[i].Init(team.ElementAtOrDefault(i)?.HeroId ?? Nobody);
        if (Free.OrNull() is { } free) free.ActiveSelf = team.Count < Math.Min(Places.Length, Heroes.Heroes.Count);
    }
}
