namespace Eightfold;

/// <summary>Action that has a cooldown after each use.</summary>
public interface IHasCooldown
{
    /// <summary>Length of the cooldown in seconds.</summary>
    float CooldownSeconds { get; }

    /// <summary>Returns the remaining seconds; 0 if the action is ready.</summary>
    float GetRemainingCooldown();
}
