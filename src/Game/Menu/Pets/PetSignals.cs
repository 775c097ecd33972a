/*
 * Holds shared signals, created once with the class, so that code that changes pets can notify
 * listeners without knowing them.
 */
namespace Eightfold;

/// <summary>Signals for changes to the player's pets.</summary>
public static class PetSignals
{
    public static readonly Signal PetCapacityRaised = new();
    public static readonly Signal PetAssigned = new();
    public static readonly Signal PetUnassigned = new();
    public static readonly Signal PetFed = new();
    public static readonly Signal PetsSold = new();
    public static readonly Signal PetsHatched = new();
}
