namespace Eightfold;

/// <summary>The map of a battle: what its ground does to those who walk on it.</summary>
public sealed class ManagerMapBase : SingletonMono<ManagerMapBase>
{
    public TypeGround TypeGround { get; set; }

    /// <summary>The wind; below 0 it blows to the left.</summary>
    public float MapSpeed { get; set; }

    /// <summary>How much of its way a unit makes: twice with the wind, half against it.</summary>
    public float GetRatioSpeed(float moveSpeed) =>
        TypeGround != TypeGround.Wind || MapSpeed == 0 ? 1 : moveSpeed > 0 == MapSpeed > 0 ? 2 : 0.5f;
}

public enum TypeGround
{
    Normal,
    Ice,
    Wind,
}
