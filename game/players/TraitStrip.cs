/*
 * Show rebuilds the strip from the player's traits, one square sign per trait, and each sign makes
 * its own hint and draws its own medal and level.
 */
namespace Vantrel.Game;

/// <summary>A player's traits, each with its level. Pressing one explains it.</summary>
public sealed class TraitStrip(float size) : Row
{
    public void Show(Player player)
    {
        DestroyChildren();
        foreach (var trait in player.player_characteristics) Add(new Sign(trait, size));
        // A player without traits leaves no children, so the strip is switched off.
        Active = Children.Count > 0;
    }

    sealed class Sign : Pressable
    {
        readonly float size;
        readonly SkillCharacteristics trait;

        public Sign(SkillCharacteristics trait, float size)
        {
            (this.trait, this.size, TouchReach) = (trait, size, Space.Tiny);
            // The last effect in the list supplies the hint. If the list is empty, the trait's
            // description is used instead.
            var effect = trait.sub_description.LastOrDefault();
            Tip = () => new Hint(effect == null ? trait.description : $"{effect.property}\nBoost: {effect.value}%", trait.title);
        }

        protected override SKSize Measure(float available) => new(size, size);

        protected override void Draw(SKCanvas canvas)
        {
            bool bats = trait.tree_type == "batting";
            Medal.Paint(canvas, Box, bats ? Icon.Cricket : Icon.Baseball, bats ? Palette.Orange : Palette.Violet);
            if (Marked) canvas.Outline(Box.Grown(3), Space.Small, SKColors.White, 3);
            // Below level 1 the medal stays without a numeral.
            if (trait.level < 1) return;
            canvas.Disc(W - 3, H - 3, 10, Palette.Ink);
            canvas.Text(AppHelper.numberToRoman(trait.level), W - 3, H - 3, Letter.Label.Sized(14).In(Palette.Text) with { Spacing = 0 }, .5f);
        }
    }
}
