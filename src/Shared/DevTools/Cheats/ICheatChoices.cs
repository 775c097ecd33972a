namespace Eightfold;

/// <summary>Choices for the parameters of cheats, as names with their values. Developers select them instead of entering ids.</summary>
public interface ICheatChoices
{
    IEnumerable<(string, long)> ValuesOf<T>() where T : struct, Enum;

    IEnumerable<(string, long)> Heroes();

    IEnumerable<(string, long)> Resources(ResourceType type);

    IEnumerable<(string, long)> OwnPets();

    IEnumerable<(string, long)> OwnGear();

    IEnumerable<(string, long)> Stages(Land land);

    IEnumerable<(string, long)> Quests(LiveEvent liveEvent);

    IEnumerable<(string, long)> DailyQuests();

    IEnumerable<(string, long)> Achievements();

    IEnumerable<(string, long)> PetBingoQuests();

    IEnumerable<(string, long)> Events();
}
