namespace Eightfold;

/// <summary>What developers choose from, so that nobody has to know a number by heart: names with their values.</summary>
public interface IBoardLists
{
    IEnumerable<(string, long)> Of<T>() where T : struct, Enum;

    IEnumerable<(string, long)> Heroes();

    IEnumerable<(string, long)> Things(TypeResources type);

    IEnumerable<(string, long)> OwnPets();

    IEnumerable<(string, long)> OwnGear();

    IEnumerable<(string, long)> Stages(Land land);

    IEnumerable<(string, long)> Quests(LiveEvent live);

    IEnumerable<(string, long)> DailyQuests();

    IEnumerable<(string, long)> Achievements();

    IEnumerable<(string, long)> PetBingo();

    IEnumerable<(string, long)> Events();
}
