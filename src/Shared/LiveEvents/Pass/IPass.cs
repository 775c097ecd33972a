namespace Eightfold;

/// <summary>Player's progress in a pass, and the claimed rewards.</summary>
public interface IPass
{
    int Level { get; set; }

    /// <summary>Experience towards the next level.</summary>
    int Exp { get; set; }

    /// <summary>Whether the player has bought the premium rewards.</summary>
    bool IsPremium { get; }

    bool IsClaimed(int level, bool isPremium);

    void Claim(int level, bool isPremium);

    /// <summary>Unlocks the premium rewards after the purchase of a pack.</summary>
    void UnlockPremium(int packId);
}
