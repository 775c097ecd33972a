namespace Eightfold;

/// <summary>A screen that a battle can ask the hub for.</summary>
public interface IReturnedTo
{
    /// <summary>Called once it is open, to show what the battle wanted to see.</summary>
    /// <param name="data">What belongs to the request, a hero's id for example.</param>
    void ReturnTo(TypeEventScene request, object? data);
}
