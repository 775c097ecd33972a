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

    /// <summary>Restarts the duration. The effect can be triggered only once.</summary>
    ONE_TIME,

    /// <summary>Renews an equal effect from any source. The effect can be triggered only once.</summary>
    ONE_TIME_ACROSS_SOURCES,
}
