namespace Eightfold.Engine;

/// <summary>Offers each press to the user interface first; what it takes never reaches the game below.</summary>
public sealed class Pointers
{
    internal void Dispatch() { }
}
