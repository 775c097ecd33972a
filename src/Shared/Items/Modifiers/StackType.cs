namespace Eightfold;

/// <summary>Behaviour when an effect is applied again while it is still active.</summary>
public enum StackType
{
    /// <summary>Restarts the duration.</summary>
    RESET_TIME_KEEP_VALUE,

    /// <summary>Restarts the duration, and increases the stack.</summary>
    RESET_TIME_STACK_VALUE,

    /// <summary>Adds a separate effect.</summary>
    INDEPENDENT,

    /// <summary>Restarts the duration. If the effect is started by a trigger, the trigger works only once.</summary>
    ONE_TIME,

    /// <summary>Like <see cref="ONE_TIME"/>, but also restarts the same effect if another unit or item has caused it.</summary>
    ONE_TIME_ACROSS_SOURCES,
}
