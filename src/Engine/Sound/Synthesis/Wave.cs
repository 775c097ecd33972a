namespace Eightfold.Engine.Synthesis;

/// <summary>Waveform of a layer, or its noise or string generator.</summary>
internal enum Wave { Sine, Triangle, Saw, Square, Noise, String }
