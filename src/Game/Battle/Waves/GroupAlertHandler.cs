namespace Eightfold;

/// <summary>Connects several arenas: as soon as an enemy in one of them sees the hero, those in the others attack as well.</summary>
public sealed class GroupAlertHandler : SceneComponent
{
    public List<ArenaController> Arenas { get; set; } = [];

    protected override void OnEveryFrame()
    {
        var alertedIndex = Arenas.FindIndex(arena => arena.DetectedHero != null);
        for (var i = 0; i < Arenas.Count && alertedIndex >= 0; i++)
            if (i != alertedIndex)
                Arenas[i].AlertEnemies(Arenas[alertedIndex].DetectedHero!);
    }
}
