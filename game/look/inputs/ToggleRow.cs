namespace Vantrel.Look;

/// <summary>A row of toggles, one of which is on. Keyboard focus enters the row at that toggle.</summary>
public class ToggleRow : Row
{
    protected override IEnumerable<Node> ReachableChildren =>
        Children.FirstOrDefault(child => child is Toggle { IsOn: true }) is { } chosen ? [chosen] : Children;
}
