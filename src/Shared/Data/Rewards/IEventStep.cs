namespace Eightfold;

/// <summary>A one-time reward: a step of a reward track, or a quest.</summary>
public interface IEventStep
{
    int Id { get; }

    List<Resource> Rewards { get; }
}
