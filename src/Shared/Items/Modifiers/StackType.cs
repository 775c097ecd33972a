namespace Eightfold;

/// <summary>Behaviour when an effect is applied again while it is still active.</summary>
public enum StackType
{
    RESET_TIME_KEEP_VALUE,
    RESET_TIME_STACK_VALUE,
    INDEPENDENT,
    ONE_TIME,
    ONLY_ONE_EFFECT_IN_SOURCE,
}
