namespace Eightfold;

/// <summary>What happens when an effect comes again while it lasts.</summary>
public enum StackType
{
    RESET_TIME_KEEP_VALUE,
    RESET_TIME_STACK_VALUE,
    INDEPENDENT,
    ONE_TIME,
    ONLY_ONE_EFFECT_IN_SOURCE,
}
