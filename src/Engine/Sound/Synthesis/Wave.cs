namespace Eightfold.Engine.Synthesis;

/// <summary>Waveform of a layer, or another generator.</summary>
internal enum Wave { Sine, Triangle, Saw, Square, Noise, String }
