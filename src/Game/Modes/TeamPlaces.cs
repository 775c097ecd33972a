namespace Eightfold;

/// <summary>The one or two heroes who fight in a mode. A press on a place sends the next hero there.</summary>
public sealed class TeamPlaces : SceneComponent
{
    private const int Nobody = -1;

    public TypeMode Mode { get; set; } = TypeMode.PVEMode;

    /// <summary>Told when somebody else stands there.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private ItemChoseChar[] Places { get; set; } = [];

    private static PlayerHeroes? Heroes => DataAccountPlayer.PlayerHeroes;

    protected override void OnCreated()
    {
        for (var i = 0; i < Places.Length; i++)
        {
            var place = i;
            Places[i].Object.Get<Button>()!.Clicked.Add(_ => SendNext(place));
        }
    }

    protected override void OnActivated() => Show();

    private void Show()
    {
        if (Heroes?.GetFormation(Mode) is not { } team) return;
        for (var i = 0; i < Places.Length; i++) Places[i].Init(team.ElementAtOrDefault(i)?.HeroId ?? Nobody);
    }

    /// <summary>Each hero has his turn who isn't in the team yet; the second place may also stay empty.</summary>
    private void SendNext(int place)
    {
        if (Heroes is not { } heroes) return;
        var team = heroes.GetFormation(Mode).ConvertAll(hero => hero.HeroId);
        var now = place < team.Count ? team[place] : Nobody;
        var free = heroes.GetAllOwnedHeroesId().FindAll(id => id == now || !team.Contains(id));
        if (place > 0) free.Insert(0, Nobody);
        var next = free[(free.IndexOf(now) + 1) % free.Count];
        if (next == now) return;
        if (place < team.Count) team.RemoveAt(place);
        if (next != Nobody) team.Insert(place, next);
        AccountDataHandler.ChangeListHeroInformation(Mode, team);
        Show();
        Changed?.Invoke();
    }
}
