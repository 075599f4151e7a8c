/*
 * Throws random input at randomly built pages to find combinations that no one would think of
 * testing. Part and Fill call each other to build a tree of widgets, and Surprise changes that
 * tree in the middle of a press. There are no assertions: the test fails if a call throws. The
 * shared random generator drives both the pages and the input.
 */
namespace Vantrel.Stage.Tests;

public class MonkeyTests
{
    sealed class Field : TextEdit
    {
        protected override void Draw(SKCanvas canvas) => DrawText(canvas);
    }

    sealed class Switch : Toggle;

    sealed class Level : Slider;

    sealed class Cloud : Bubble;

    sealed class Select : DropDown
    {
        protected override Pressable BuildOption(string text, bool chosen) => new Block { Height = 60 };

        protected override Bubble BuildList() => new Cloud();
    }

    /// <summary>
    /// The fixed seed makes a failure repeatable. Adding or moving a single draw changes everything
    /// that comes after it.
    /// </summary>
    readonly Random chance = new(11);
    readonly Screen screen = new();

    /// <summary>
    /// Reaches up to 20 beyond the edges of the 720 by 1280 screen, so some input misses it.
    /// </summary>
    SKPoint Somewhere() => new(chance.Next(-20, 740), chance.Next(-20, 1300));

    /// <summary>
    /// Below depth 3 the draw is limited to the first seven kinds, which don't call Fill or Listed.
    /// This ends the recursion.
    /// </summary>
    Node Part(int depth) => chance.Next(depth > 3 ? 7 : 13) switch
    {
        0 => new Field { Text = "Löwen नमस्ते 👨‍👩‍👧 مرحبا", Lines = chance.Next(1, 4), Secret = chance.Next(5) == 0 },
        1 => new Switch { Height = 60, Group = new() { MayBeNone = true } },
        2 => new Level { Height = 60, Step = .1f },
        3 => new Select { Height = 70, Options = ["a", "b", "c"] },
        4 => new Draggable { Height = 80, Child = new Block { Tip = () => new Cloud { Width = 90, Height = 40 } } },
        5 => new DropArea { Height = 80, Dropped = thing => thing.Destroy() },
        6 => new Block { Height = 90, Pressed = Surprise },
        7 => new Scroll { Height = 300, Child = Fill(new Column { Gap = 8 }, depth) },
        8 => Fill(new Pager { Height = 400 }, depth),
        9 => Fill(new Deck(), depth),
        10 => Fill(new Sortable(), depth),
        11 => new Scroll { Height = 400, Child = Listed(new Rows<Column>()) },
        _ => Fill(new Row { Kept = true }, depth),
    };

    Node Fill(Node place, int depth)
    {
        // Adds one to five parts. About one in five is wrapped in Later, whose function draws from
        // the same generator when it is called.
        for (int i = chance.Next(1, 6); i > 0; i--) place.Add(chance.Next(5) == 0 ? new Later(() => Part(depth + 1)) : Part(depth + 1));
        return place;
    }

    Rows<Column> Listed(Rows<Column> rows)
    {
        // The number of rows may be zero, or enough to be far higher than the scroll around them.
        rows.Show(new int[chance.Next(500)], (row, _) => row.Height = 50);
        return rows;
    }

    /// <summary>What presses may do to the page under the manager's hands.</summary>
    void Surprise()
    {
        // The list is copied before anything changes. The node that is picked may be the pressed
        // block itself or one that contains it.
        var all = screen.Children[0].All().Skip(1).ToList();
        var one = all[chance.Next(all.Count)];
        switch (chance.Next(5))
        {
            case 0: one.Destroy(); break;
            case 1: one.Active = !one.Active; break;
            case 2: screen.Above.Add(new PopOver(one, new Cloud { Child = new Block { Width = 200, Height = 80 } })); break;
            case 3: screen.Above.Add(new Spotlight(one)); break;
            // The number may lie beyond the last page, because a pager can have a single one.
            case 4: (one as Pager)?.GoTo(chance.Next(4)); break;
        }
    }

    [Fact]
    public void Whatever_a_manager_does_nothing_breaks_and_the_screen_comes_to_rest()
    {
        using var picture = new SKBitmap(720, 1280);
        using var canvas = new SKCanvas(picture);
        for (int round = 0; round < 40; round++)
        {
            screen.DestroyChildren();
            screen.Add(new Scroll { Child = Fill(new Column { Gap = 8 }, 0) });
            for (int i = 0; i < 150; i++)
            {
                // Nothing pairs the events, so the pointer may go down twice or up without having
                // been down.
                switch (chance.Next(8))
                {
                    case 0 or 1: screen.Pointer.Down(Somewhere()); break;
                    case 2 or 3: screen.Pointer.Move(Somewhere()); break;
                    case 4: screen.Pointer.Up(Somewhere()); break;
                    case 5: screen.Pointer.Wheel(Somewhere(), chance.Next(-3, 4)); break;
                    case 6: screen.Focus.Press(new((Key)chance.Next(20), chance.Next(3) == 0, chance.Next(4) == 0)); break;
                    case 7: screen.Focus.Type("Aé7"); break;
                }
                screen.Step(chance.NextSingle() * .1f);
                if (i % 10 == 0) screen.Render(canvas);
            }
            // Lets go of whatever is still held, so that a press doesn't outlast the round.
            screen.Pointer.Up(new(1, 1));
            screen.Rest();
        }
    }
}
