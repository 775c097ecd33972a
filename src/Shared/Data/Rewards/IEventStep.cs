namespace Eightfold;

/// <summary>Something that is given once: for a step on a way, or for a quest.</summary>
public interface IEventStep
{
    int Id { get; }

    List<Resource> Rewards { get; }
}
