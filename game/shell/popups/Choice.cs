namespace Vantrel.Game;

/// <summary>A list of which the manager chooses one.</summary>
sealed class Choice(string title, IReadOnlyList<string> options, int chosen, Action<int> choose) : PopupView
{
    protected override Node Build()
    {
        var rows = new Column { Gap = Space.Tiny };
        for (int i = 0; i < options.Count; i++)
        {
            int number = i;
            rows.Add(new Option(options[i], i == chosen)
            {
                Pressed = () =>
                {
                    Leave();
                    choose(number);
                },
            });
        }
        return new Dialog(title, "", rows);
    }

    sealed class Option : Pressable
    {
        readonly string text;
        readonly bool lit;

        public Option(string text, bool lit) => (this.text, this.lit, Height) = (text, lit, Space.Touch);

        protected override void Draw(SKCanvas canvas)
        {
            Panel.Paint(canvas, Box, lit ? Tone.Lit : Tone.Well, Space.SmallCorner);
            if (Hovered || Held) canvas.Box(Box, Space.SmallCorner, SKColors.White.Faint(Held ? .16f : .08f));
            if (Focused && Screen!.Focus.ByKey) canvas.Outline(Box, Space.SmallCorner, SKColors.White, 3);
            var (shown, style) = Texts.Fit(text, Letter.Name, W - 2 * Space.Large);
            canvas.Text(shown, Space.Large, H / 2, style);
        }
    }
}
