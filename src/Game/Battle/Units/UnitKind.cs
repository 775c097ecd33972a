namespace Eightfold;

/// <summary>Kind of unit.</summary>
public enum UnitKind
{
    Hero,

    /// <summary>Enemy, including most bosses; see <see cref="BaseCharacterController.IsBoss"/>.</summary>
    Enemy,
    Boss = 3,
    Destructible,
}
