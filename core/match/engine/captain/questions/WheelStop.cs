namespace Vantrel.Core;

/// <summary>The point at which the manager stops the wheel for a ball.</summary>
public static class WheelStop
{
    const string Pointer = "pointer_angle";
    const string Sector = "selected_sector";

    /// <param name="pointerAngle">In degrees.</param>
    /// <param name="sector">The sector at which the batsman aims, counted from 1.</param>
    public static NamedValues CreateAnswer(float pointerAngle, int sector) =>
        new() { FloatValues = { [Pointer] = pointerAngle }, IntValues = { [Sector] = sector } };

    internal static void ApplyTo(RouletteWheel wheel, NamedValues? decision)
    {
        if (decision?.GetInt(Sector, 0) is >= 1 and <= Match.Sectors and var sector)
            wheel.SelectedSector = sector;
        wheel.PointerAngle = decision?.GetFloat(Pointer, wheel.PointerAngle) ?? wheel.PointerAngle;
    }
}
