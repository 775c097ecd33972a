namespace Eightfold;

/// <summary>Team slots of a mode, for one or two heroes. A click opens the popup to change the team.</summary>
public sealed class TeamPlaces : SceneComponent
{
    private const int Nobody = -1;

    public TypeMode Mode { get; set; } = TypeMode.PVEMode;

    /// <summary>Called when the player has changed the team.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private ItemChoseChar[] Places { get; set; } = [];

    /// <summary>Shown if a slot is empty and the player has a hero for it.</summary>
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
