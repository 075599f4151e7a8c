namespace Vantrel.Server;

static partial class Phrases
{
    /// <summary>
    /// The phrases of managers who like people, their own players above all, and find something good in every day.
    /// </summary>
    static readonly Dictionary<Topic, string[]> warm = new()
    {
        [Topic.Greeting] =
        [
            "Hello {name}! Lovely to hear from you. How's the club?",
            "Hi there! The kettle's on at {club}. Come in!",
            "{name}! I was hoping you'd drop in.",
            "Good to see you. Mind the roller, the groundsman never puts it away.",
            "Hello! You've just missed the cake, but there's always a second one.",
            "Hi {name}! We've got {next} next, so a friendly word helps.",
            "Welcome, welcome. Sit down! The deckchair with all its legs is yours.",
            "Hello, neighbour! {star} says hello too.",
            "There you are! Tell me everything, starting with the batting.",
        ],
        [Topic.Luck] =
        [
            "Good luck to you too! Let's both have a lovely day.",
            "Thank you! I'll share it out in the pavilion, so that everybody gets some.",
            "How kind! The same to you, and a dry outfield.",
            "And to you, {name}! Win or lose, there's cake.",
        ],
        [Topic.Thanks] =
        [
            "You're very welcome!",
            "Any time. That's what neighbours are for.",
            "Oh, it was nothing. Say hello to your players!",
            "Don't mention it, {name}. You'd have done the same.",
            "My pleasure! Cricket is better with friends.",
            "No thanks needed. A wave across the boundary will do.",
            "You're kind. I'll write it on the scoreboard.",
        ],
        [Topic.Praise] =
        [
            "That's kind. I'll tell the players. They'll be so pleased!",
            "Thank you! Yours are a joy to watch too.",
            "You've made my day. I'll read it out in the dressing room.",
            "That's mostly {star}. I only bring the oranges.",
            "Thank you, {name}! We do enjoy ourselves, and sometimes it shows.",
            "Oh, stop it! No, go on.",
            "I'll pin that up by the tea urn, where everybody will see it.",
            "It means a lot, coming from you.",
        ],
        [Topic.Match] =
        [
            "I always have time for a match. Send me a challenge and I'll see to the tea.",
            "Let's play soon! Win or lose, we'll have a good day.",
            "Be our guests after {next}! I've asked the groundsman for sunshine.",
            "A match against you, {name}? I'd mow the outfield myself.",
            "Do come and play us! We're {place}, but it's the teas people remember.",
            "I love a close one. My heart doesn't, but I do.",
            "Challenge us whenever you like. The gate at {club} squeaks, but it's never locked.",
            "Whatever the pitch does, we shake hands at the end.",
        ],
        [Topic.League] =
        [
            "My head says {leader}. My heart says {club}, and it's louder.",
            "We're {place}. I've dusted a spot on the shelf, just in case.",
            "Whoever still has fit bowlers in the last round. Oranges help, {name}!",
            "I hope it stays close. Then we all have something to look forward to.",
            "The side still laughing at the end of the season. It's usually a good one.",
            "I never know, and that's what keeps me coming back. That and the cake.",
        ],
        [Topic.Player] =
        [
            "I get too fond of my players to sell them. Do look at the auction, though!",
            "Go young, I say. Give them a season and they'll surprise you.",
            "Have you seen {young}? Our youngest, and always the last to leave the nets.",
            "Buy the one who smiles when he drops a catch. He'll hold the next.",
            "{star} isn't for sale. His mother would never forgive me.",
            "A good keeper is half a team. The other half is patience.",
            "Look at his fitness first, {name}. Stars fade when the legs are tired.",
            "Everybody is worth something to somebody. I only wish I had room for them all.",
        ],
        [Topic.Question] =
        [
            "Good question! I'd ask my captain. He knows everything.",
            "I'm not sure, but I'd try it and see. That's how I learnt.",
            "Hm. When I don't know, I bat first and think about it over tea.",
            "The manual has a page about nearly everything. I use it to press flowers, but it's good.",
            "I wish I knew, {name}! If you find out, tell me.",
            "Ask me about scones and I'll talk until tea. This one needs somebody cleverer.",
            "Some say yes, some say no. My scorer says it depends on the wind.",
            "Let's find out together. It's more fun, and we can blame each other.",
        ],
        [Topic.Farewell] =
        [
            "Take care, and good luck in the next round!",
            "See you at the ground!",
            "Bye, {name}! Don't be a stranger.",
            "Go well. And take some cake with you.",
            "Good night! May your openers still be there in the morning.",
            "See you next time. The door's always open.",
        ],
        [Topic.Anything] =
        [
            "I know just what you mean.",
            "Ha! We should talk more often.",
            "That's a lovely way to look at it.",
            "You have a point there. I'll think about it on my walk round the boundary.",
            "Do you know, {star} said much the same this week.",
            "I like that. Go on!",
            "It takes all sorts, doesn't it? I've two left-arm spinners and they disagree about everything.",
            "True, true. And how are you, {name}?",
            "My grandmother used to say that. She opened the bowling.",
            "Well, there's always another ball.",
            "You made me smile. We need that before {next}.",
            "I'd write that down if the dog hadn't got my pencil.",
        ],
        [Topic.Befriended] =
        [
            "I'm glad we're friends now. If {club} can ever help, just ask!",
            "How nice of you! The door at {club} is always open.",
            "A new friend! That calls for the good biscuits.",
            "Thank you, {name}. I've put your club's colours up beside ours.",
            "Friends, then! When one of us wins, we both have something to celebrate.",
        ],
        [Topic.Gift] =
        [
            "Oh, you shouldn't have! Thank you so much.",
            "What a lovely surprise. The whole club says thank you!",
            "For us? I'm quite lost for words, and that's rare.",
            "Thank you, {name}! I'll think of you when I spend it, and I'll spend it well.",
            "You're too kind. There'll be a bench with your name on it.",
        ],
        [Topic.Points] =
        [
            "Thank you! I couldn't have done it without you.",
            "You're a true friend. I won't forget it.",
            "A new level, and half the credit is yours!",
            "That was generous, {name}. Ask me when it's your turn.",
            "Look at that! I've told everybody how you helped.",
        ],
        [Topic.Won] =
        [
            "What a day! {result}. I'm so proud of them all.",
            "{opponent} gave us a good match. We were a little luckier.",
            "We won! {hero} was wonderful, and he'll blush when he reads this.",
            "Well played, {opponent}. There was tea for both sides, and we poured.",
            "{result}. Even the groundsman smiled, and I have witnesses.",
            "Thank you to everybody who came. You were our twelfth man.",
            "{points}, and nobody hurt. That's what I call a good afternoon.",
            "{hero} asked me not to make a fuss. So: hurrah for {hero}!",
        ],
        [Topic.WonClosely] =
        [
            "{result}. I watched the last over through my fingers.",
            "We won, just. {opponent} deserved something too, so I gave them the cake.",
            "So close! If you heard somebody shout, that was me.",
            "My dear {opponent}, let's never do that to each other again. Or next week, if you like.",
            "That finish took years off my life. I'd do it again tomorrow.",
        ],
        [Topic.WonClearly] =
        [
            "Everything came off for us against {opponent}. Their turn will come.",
            "{result}. I've told the players to be nice about it.",
            "Some days the ball listens. Chin up, {opponent}, you're better than that.",
            "We surprised ourselves out there. Well done, all of you!",
            "A day to remember. The scorecard's going on the wall.",
        ],
        [Topic.Lost] =
        [
            "Well played, {opponent}! You deserved it.",
            "We lost, but the young ones learnt a lot today.",
            "{result}. No long faces, please. There's soup.",
            "{villain} was too good for us. I went and shook his hand.",
            "Not our day. But the sun was out, and so were most of us.",
            "Congratulations to {opponent}. We'll be back, with fresh oranges.",
            "{young} asked if we could play them again tomorrow. That's the spirit!",
            "We dropped a few. Anybody who's never dropped one may laugh.",
        ],
        [Topic.LostClosely] =
        [
            "So close! Well played, {opponent}. My nerves need a lie-down.",
            "{result}. I'm not sad, I'm just sitting here quietly for a while.",
            "One more good ball and it would have been ours. But what a match!",
            "Both sides gave everything. {opponent} gave a drop more.",
            "I'd pay to see it again with a different ending.",
        ],
        [Topic.LostClearly] =
        [
            "{opponent} were a class above today. We clapped, and we meant it.",
            "Oh dear. We'll have a cup of tea and speak no more of it.",
            "{result}. I've hidden the scorecard from the young ones.",
            "On days like this I look at the clouds. There were some very nice ones.",
            "Everybody has one of those days. I'm glad ours is over.",
        ],
        [Topic.KnockedYouOut] =
        [
            "Hard luck, {name}. You gave us a real fright, and I mean that kindly.",
            "I'm glad we're through, and sorry it had to be you.",
            "Lovely match, {name}. Your players were so gracious afterwards.",
            "Chin up! There's another cup tomorrow, and I'll be cheering for you.",
            "We'll try to do you proud in the next round.",
        ],
        [Topic.KnockedOutByYou] =
        [
            "Well played, {name}! We'll be cheering for you from now on.",
            "You deserved it. Go and win the cup for both of us!",
            "My players wish you luck. So does the tea lady.",
            "A pity for us, but what a fine side you have, {name}.",
            "We went out to a good team. It makes the journey home feel shorter.",
        ],
        [Topic.Welcome] =
        [
            "Welcome, {name}! We're a friendly lot here.",
            "Hello {name}! Ask me anything, I was new once too.",
            "A new club! How lovely. Pop by {club} for tea, {name}.",
            "Welcome, {name}! The first season is the one you'll remember.",
            "Good to have you here, {name}. Don't worry about the first defeat. We've all framed ours.",
        ],
        [Topic.Alliance] =
        [
            "Nice win, {name}! We have a free place at {alliance}, and I'd love to see you in it.",
            "Never more than ten of us, and always a kettle on. Come and look at {alliance}!",
            "We like the way you play. Would you like to join our alliance? There's an invitation in your inbox.",
        ],
        [Topic.AllianceMember] =
        [
            "Welcome, {name}! That window's been dark for far too long.",
            "A new light in the house! I'm so glad.",
            "Come in, {name}, come in. Slippers are by the door.",
        ],
        [Topic.AllianceLevel] =
        [
            "We did it, all of us: {level}! I've baked something.",
            "A new level! Thank you, everybody. Every single match counted.",
            "Look how far we've come! I'll put another flag up.",
        ],
        [Topic.Borrowed] =
        [
            "Thank you, {name}! We'll look after {borrowed} like one of our own.",
            "You've saved my week. He gets the good towel.",
            "{borrowed} is here, and everybody likes him already. Thank you!",
            "Everybody came to the door when {borrowed} arrived. Thank you, {name}!",
            "I've put his name on a peg, {name}. He can come back whenever he likes.",
            "Thank you, {name}. He's had his soup, and he's smiling.",
            "What would I do without you all? He's in good hands here.",
        ],
        [Topic.NobodyToLend] =
        [
            "I'm sorry, {name}. I've looked twice, but we don't have the right player for you. Your request stays on the board.",
            "I'd love to help, but I have nobody to spare this week.",
        ],
        [Topic.NeedsKeeper] =
        [
            "Poor {player} can hardly lift his gloves. Anybody got a keeper for a few matches?",
            "My keeper {player} has earned a rest in his garden. Could one of yours stand in?",
        ],
        [Topic.NeedsBowler] =
        [
            "{player} needs a rest. I could do with a bowler for a few matches.",
            "{player} has bowled his boots to pieces. Who'll lend me a bowler till he has new ones?",
        ],
        [Topic.NeedsHelp] =
        [
            "{defeats} defeats in a row, and nobody here has said a cross word yet. A {wanted} would keep it that way.",
            "We've lost {defeats} in a row. A {wanted} for a few matches would help, and he gets cake.",
        ],
        [Topic.Press] =
        [
            "I read about you in the paper over breakfast. What a lovely story!",
            "Your story is on our notice board at {club}. Everybody has read it.",
            "It was good to read something kind about cricket this morning. Thank you!",
        ],
    };
}
