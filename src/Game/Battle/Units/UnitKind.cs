namespace Eightfold;

/// <summary>Kind of unit.</summary>
public enum UnitKind
{
    Actor,

    /// <summary>Enemy, including most bosses; see <see cref="BaseCharacterController.IsBoss"/>.</summary>
    Enemy,
    Boss = 3,
    Destructible,
}
