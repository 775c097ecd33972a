namespace Eightfold;

/// <summary>Team slots of a mode, for one or two heroes. A click opens the popup to change the team.</summary>
public sealed class TeamSlots : SceneComponent
{
    public TypeMode Mode { get; set; } = TypeMode.PVEMode;

    /// <summary>Called when the player has changed the team.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private HeroSlot[] Slots { get; set; } = [];

    /// <summary>Shown if a slot is empty and the player has a hero for it.</summary>
    [FromTemplate] private SceneObject? EmptySlotHint { get; set; }

    private static PlayerHeroes? Heroes => DataAccountPlayer.PlayerHeroes;

    /// <summary>Opens the popup to change the team.</summary>
    public void ChooseTeam() => ModuleUISwitchHero.Open(Mode, () =>
    {
        Show();
        Changed?.Invoke();
    });

    protected override void OnCreated()
    {
        foreach (var slot in Slots) slot.Object.Get<Button>()!.Clicked.Add(_ => ChooseTeam());
        AccountSignals.PartsRequestAnswered.Listen(this, Show, PlayerDataType.HERO_COLLECTION);
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (Heroes?.GetFormation(Mode) is not { } team) return;
        for (var i = 0; i < Slots.Length; i++) Slots[i].Init(team.ElementAtOrDefault(i)?.HeroId ?? HeroSlot.NoHero);
        if (EmptySlotHint.OrNull() is { } free) free.ActiveSelf = team.Count < Math.Min(Slots.Length, Heroes.Heroes.Count);
    }
}
