namespace Eightfold;

/// <summary>How a player stands in a pass: how far he has come, and what he took on the way.</summary>
public interface IPass
{
    int Level { get; set; }

    /// <summary>Towards the next level.</summary>
    int Exp { get; set; }

    /// <summary>He has bought the second line of rewards.</summary>
    bool IsPremium { get; }

    bool IsClaimed(int level, bool isPremium);

    void Claim(int level, bool isPremium);

    /// <summary>A pack was bought that opens the second line.</summary>
    void Open(int pack);
}
