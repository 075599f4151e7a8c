using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests dragging a fielder from ring to ring in a powerplay. The rings mark the fielding positions, and are numbered
/// from 1. Rings 1 to 12 are inside the circle.
/// </summary>
public class FieldEditorTests
{
    const int InitialRing = 3;

    /// <summary>Other rings with a fielder, one inside the circle and one outside.</summary>
    const int TakenRingInsideCircle = 5;
    const int TakenRingOutsideCircle = 13;

    const int FreeRingInsideCircle = 4;
    const int FreeRingOutsideCircle = 15;

    /// <summary>A place between the rings.</summary>
    const int OpenGround = 0;

    /// <summary>The rings of all nine fielders. Two of them are outside the circle, which is the limit.</summary>
    static readonly int[] field = [1, 2, InitialRing, TakenRingInsideCircle, 6, 7, 8, TakenRingOutsideCircle, 24];

    readonly Ground ground = new();
    readonly ScreenDriver driver;
    readonly FieldEditor editor;
    string refusal = "";

    public FieldEditorTests()
    {
        driver = new(ground);
        editor = CreateEditor();
        driver.Wait(.1);
    }

    FieldEditor CreateEditor()
    {
        foreach (int ring in field)
            ground.Add(GroundRole.Fielder, Shirts.Of(0).CreateAppearance(), FieldPosition.WithId(ring).Spot);
        return new(
            ground,
            [.. field.Select(ring => (new Player { Id = ring, Name = $"Player {ring}" }, FieldPosition.WithId(ring)))],
            powerplay: true
        )
        {
            MoveRefused = text => refusal = text,
        };
    }

    /// <summary>
    /// Presses the mouse button on the fielder on <see cref="InitialRing"/>, and moves the mouse along other rings without
    /// releasing it.
    /// </summary>
    void DragFromInitialRingAlong(params int[] rings)
    {
        driver.Screen.Pointer.Down(PositionOf(InitialRing));
        foreach (int ring in rings)
        {
            driver.Screen.Pointer.Move(PositionOf(ring));
            driver.Wait(.1);
        }
    }

    SKPoint PositionOf(int ring)
    {
        var spot = ring == OpenGround ? new(0, .14f) : FieldPosition.WithId(ring).Spot;
        return ground.ScreenArea.Location + ground.ToPoint(spot);
    }

    /// <summary>Checks that no two fielders share a ring, and that as many as before are outside the circle.</summary>
    void AssertFieldIsAllowed()
    {
        Assert.Distinct(editor.Field.Values);
        Assert.Equal(field.Length, editor.Field.Count);
        Assert.Equal(2, editor.OutsideCount);
    }

    void Release() => driver.Screen.Pointer.Up(driver.Screen.Pointer.Position);

    /// <summary>Drags the fielder from <see cref="InitialRing"/> to another ring, and releases him there.</summary>
    void MoveFielderTo(int ring)
    {
        DragFromInitialRingAlong(ring);
        Release();
    }

    /// <summary>The ring on which the dragged fielder stands now.</summary>
    int RingOfMovedFielder => editor.Field[InitialRing];

    /// <summary>Returns the ring on which another fielder stands now.</summary>
    int FindRingOfFielderFrom(int initialRing) => editor.Field[initialRing];

    /// <summary>The rings on the ground mark the places where a fielder can stand.</summary>
    [Theory]
    [InlineData(FreeRingInsideCircle, new[] { FreeRingInsideCircle, OpenGround })]
    [InlineData(TakenRingInsideCircle, new[] { FreeRingInsideCircle, TakenRingInsideCircle, OpenGround })]
    [InlineData(InitialRing, new[] { OpenGround })]
    public void Fielder_dropped_between_the_rings_stays_on_the_last_one_he_reached(int expectedRing, int[] path)
    {
        DragFromInitialRingAlong(path);
        Release();

        Assert.Equal(expectedRing, RingOfMovedFielder);
        Assert.Equal("", refusal);
        AssertFieldIsAllowed();
    }

    /// <summary>The rings on the ground mark the places where a fielder can stand. Each has room for one.</summary>
    [Theory]
    [InlineData(TakenRingInsideCircle)]
    [InlineData(TakenRingOutsideCircle)]
    public void Fielder_dropped_on_a_taken_ring_swaps_places_with_the_one_there(int takenRing)
    {
        MoveFielderTo(takenRing);

        Assert.Equal(takenRing, RingOfMovedFielder);
        Assert.Equal(InitialRing, FindRingOfFielderFrom(takenRing));
        Assert.Equal("", refusal);
        AssertFieldIsAllowed();
    }

    /// <summary>The manager can only move the fielders until the over begins.</summary>
    [Theory]
    [InlineData(FreeRingInsideCircle), InlineData(TakenRingInsideCircle)]
    public void Fielder_is_dropped_where_he_is_when_the_over_begins(int ring)
    {
        DragFromInitialRingAlong(ring);

        BeginOver();

        Assert.Equal(ring, RingOfMovedFielder);
        Assert.Equal("", refusal);
        AssertFieldIsAllowed();
    }

    void BeginOver() => editor.EndDrag();

    /// <summary>
    /// During some overs, the powerplay, only two fielders may stand outside the circle around the pitch. Two already do.
    /// </summary>
    [Fact]
    public void Third_fielder_outside_the_circle_is_refused_in_a_powerplay()
    {
        Assert.Equal(2, editor.OutsideCount);

        MoveFielderTo(FreeRingOutsideCircle);

        Assert.Equal("You can't have more than 2 fielders outside the circle during a powerplay", refusal);
        Assert.Equal(InitialRing, RingOfMovedFielder); // he is back where he was
        AssertFieldIsAllowed();
    }
}
