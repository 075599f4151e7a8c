namespace Vantrel.Stage;

/// <summary>A finished sound: two channels of samples, left and right in turn.</summary>
public sealed record Clip(short[] Samples)
{
    public const int Rate = 48000;

    public int Frames => Samples.Length / 2;
}
