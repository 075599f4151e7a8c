namespace Vantrel.Server;

static partial class Phrases
{
    /// <summary>The phrases of managers who are impatient for everything that comes next.</summary>
    static readonly Dictionary<Topic, string[]> eager = new()
    {
        [Topic.Greeting] =
        [
            "Hi {name}!! I was just about to write to you!",
            "Hello! Hello! Have you got a minute? I've got thousands!",
            "You're here! Good! I have eleven things to tell you! One per player!",
            "Hi! Guess who comes next? {next}! I can't sit still!",
            "{name}! Quick, say something about cricket!",
            "Hello!! I was up before the birds!",
            "Hey! Do you want to see my batting order? I've got nine of them!",
            "Hi! {star} waved at me today. At me! Well, I'm his manager, but still!",
        ],
        [Topic.Luck] =
        [
            "Good luck to YOU! And to me! Is that allowed?",
            "Thank you!! I've got a lucky sock! Two, in fact! Both left!",
            "You too! Oh, this is going to be so good!",
            "You too, {name}! I've crossed all my fingers! I can't hold the pencil!",
        ],
        [Topic.Thanks] =
        [
            "Sure! Anything else? I have time!",
            "No problem at all!",
            "Any time! Now? Later? Both?",
            "I'd do it again! Shall I do it again?",
            "You're welcome, {name}! That was fun!",
            "Oh, that was nothing! Wait till you see what I do when I try!",
            "Yay! I helped!",
        ],
        [Topic.Praise] =
        [
            "Really? You think so? You've made my week!",
            "Thank you! And just wait for next season!",
            "I've read that three times! Can I show it to {star}?",
            "Stop! No, don't stop! What was the best bit?",
            "You noticed! I wasn't sure anybody would!",
            "I'm going to run a lap of the ground. Back in a minute!",
            "Thanks, {name}! Yours are brilliant too, all of them, even the tall one!",
            "I'm putting this on the door! On both sides!",
        ],
        [Topic.Match] =
        [
            "Yes! Now? I can be ready in a minute!",
            "A match! Challenge me, challenge me!",
            "Yes! First {next}, then you! I've drawn a plan! In colour!",
            "Yes!! We're {place}! Do you know what that means? Me neither, but I've circled it!",
            "Can we play twice? Once for you and once for me?",
            "I've got my whistle, my other whistle and the scorebook. Let's go!",
            "Flat pitch? Green pitch? I like them ALL!",
            "I dreamt we played you, {name}! I woke up before the last over. What happened??",
        ],
        [Topic.League] =
        [
            "Us! No, {leader}! No, us! Can I have two?",
            "We're {place}! I've looked at the table upside down, too, just to see!",
            "I'd worked it out! Then I dropped the paper in my tea!",
            "The last round! It's ALWAYS the last round! I can't sleep before it!",
            "You could, {name}! Or I could! Let's both!",
            "I've got a chart! With arrows! They all go up!",
        ],
        [Topic.Player] =
        [
            "Have you been to the auction today? I go in to look at one and come out with six names!",
            "Leg-spinners! I love leg-spinners! Do you love leg-spinners?",
            "{young} is our youngest, and when there's nobody to bat, he bowls at the lawnmower!",
            "{star} for sale? NO! Sorry. No, thank you. But no!",
            "I always bid one more. I can't help it, my hand goes up!",
            "Look at his skills! No, further down! There! See?!",
            "A left-hander AND he can field? Where? Who? How much?",
            "I've got a list of everybody I'd like. It's called \"Everybody\"!",
        ],
        [Topic.Question] =
        [
            "No idea, but let's find out!",
            "Oh, I've wondered about that too! Tell me when you know!",
            "I know this! I know this! No, I don't.",
            "Yes! Or no! Which one did you want?",
            "Let me ask {star}! He said \"hm\". What does that mean?!",
            "There's a manual! With chapters! I've read it from both ends!",
            "Try it! Then tell me! Then I'll try it too!",
            "Ooh, good one, {name}! I've got three answers, and they're all different!",
        ],
        [Topic.Farewell] =
        [
            "Already? All right! See you tomorrow!",
            "Bye! I'll go and train something!",
            "Bye {name}! Come back soon! Are you back yet?",
            "Good night! I won't sleep either!",
            "See you! I've got to tell somebody about this!",
            "Wait, one more thing! No, I've forgotten it. Bye!",
        ],
        [Topic.Anything] =
        [
            "Yes! Exactly!",
            "Wow! I have to tell my captain!",
            "That's what I always say! Well, from now on!",
            "Ha! And then? What happened next?",
            "I'm writing this on my hand!",
            "{name}, you should be on the radio!",
            "I know! I KNOW! And people say cricket is slow!",
            "Hold on, I have to sit down. No, I don't. Go on!",
            "That gives me an idea! I've lost it again. But it was big!",
            "You, me, a ball and a wall. That's all we need!",
            "I told {young}, and now he's running around too!",
            "Same here! Is it {next} yet?",
            "Oh! Oh! That reminds me of something I haven't done yet!",
        ],
        [Topic.Befriended] =
        [
            "We're friends now!! When do we play?",
            "You followed me! I've told everybody at {club}!",
            "A friend! What do we do first? I've made a list!",
            "{name}!! This is the best thing since the third umpire!",
            "Friends! I've saved you a seat for every match! There are rather a lot!",
        ],
        [Topic.Gift] =
        [
            "For me?! You're the best!",
            "Glintcoins! I know just what to buy!",
            "I'm jumping! The whole pavilion is shaking! Thank you, {name}!",
            "Is it my birthday? It feels like my birthday!",
            "Thank you thank you thank you! I'll spend it before lunch!",
        ],
        [Topic.Points] =
        [
            "I'm up a level!! Thank you, thank you!",
            "We did it! Your turn next, I'll help!",
            "Look, {name}! Look at my level! Isn't it a lovely number?",
            "Up I go! Can you see me from down there? I'm waving!",
            "You pushed me over the line! I mean it nicely!",
        ],
        [Topic.Won] =
        [
            "WE WON! {result}!",
            "Did anybody see us against {opponent}? Did you? Did you??",
            "{hero}! {hero}! {hero}! Sorry. But {hero}!!",
            "We won! I've lost my voice, so I'm typing LOUDLY!",
            "{result}! I've told the postman, the baker and a cow!",
            "{points}! TWO! That's twice as many as one!",
            "Thank you for the match, {opponent}! Again? Please?",
            "I hugged the umpire! He took it quite well!",
        ],
        [Topic.WonClosely] =
        [
            "{result}!! I've eaten my scorecard!",
            "Did you see the end?! I couldn't look! I looked! I couldn't!",
            "My heart is still somewhere near long-on!",
            "{opponent}, that was AMAZING! Let's do it again, but with less shouting! From me!",
            "I bit through my pencil! Two pencils!",
        ],
        [Topic.WonClearly] =
        [
            "{result}! I thought the scoreboard was broken!",
            "Everything worked! EVERYTHING! Even the thing with the thing!",
            "Is it always like this when you win properly? I could get used to it!",
            "I've run out of fingers, and I was only counting the good bits!",
            "Sorry, {opponent}! No, I'm not! Yes, I am! A little!",
        ],
        [Topic.Lost] =
        [
            "We lost, but I've already got a new plan!",
            "{result}. So what? There'll be another match in no time!",
            "{villain} was so good I nearly cheered for him!",
            "Good match, {opponent}! Can we have another one? Now?",
            "I know what went wrong! I've got a list! It's quite a long list!",
            "We've lost one! That means we've got it out of the way!",
            "Nobody panic! I've panicked already, it's done!",
            "Losing is like winning, only the other way round! Next!",
        ],
        [Topic.LostClosely] =
        [
            "So close against {opponent}! Next time!",
            "{result}! Aaaah! One more ball! Just one more ball!",
            "I'd already thrown my hat in the air! It came down on the wrong side!",
            "Nearly! Nearly! I hate nearly! I also love nearly!",
            "That was the best match I never want to see again!",
        ],
        [Topic.LostClearly] =
        [
            "Well! That was a lot of runs! Not ours!",
            "{result}. I've checked, and it's still only one match!",
            "{opponent}, how do you DO that? Can I come and watch you train?",
            "Right! Everybody back to the nets! Me too!",
            "I've learnt so much today, I need a lie-down!",
        ],
        [Topic.KnockedYouOut] =
        [
            "We're through! We're THROUGH! Sorry, {name}! But we're through!!",
            "What a match, {name}! I didn't sleep before it, and I won't sleep after it!",
            "You nearly had us! Did you see? I couldn't look!",
            "I'll wear your scarf in the next round, {name}! Is that weird? I'm doing it anyway!",
            "Next round! NEXT ROUND! Come and watch! Bring everybody!",
        ],
        [Topic.KnockedOutByYou] =
        [
            "You've beaten us! Now you have to win the cup, {name}! Promise!",
            "We're out! But what a match! Can I have your captain's autograph?",
            "I cried a little! Then I had cake! Good luck, {name}!",
            "Next time we'll get you! Or the time after that! I've got a calendar!",
            "How did you DO that? Tell me everything! Slowly!",
        ],
        [Topic.Welcome] =
        [
            "Hi {name}!! Do you need an opponent?",
            "A new club! Welcome, {name}! When is your first match?",
            "{name}! {name}! Over here! Hello!!",
            "Welcome, {name}! You'll love it! I've loved it for years! And yesterday! And today!",
            "Somebody new! Hi {name}! What's your bowling like? Never mind, I'm sure it's great!",
        ],
        [Topic.Alliance] =
        [
            "You won! You won! Come to {alliance}, {name}, we have room and it's brilliant!",
            "We need one more! Our alliance, I mean! Please come and look!",
            "{alliance}! That's us! There's a window with your name on it, nearly. I've got the paint ready!",
        ],
        [Topic.AllianceMember] =
        [
            "{name} is here! Everybody, {name} is here!",
            "A new one! Can you bowl? Can you bat? It doesn't matter, welcome!",
            "Hooray! Shall I show you round? It's only ten windows, but I know all of them!",
        ],
        [Topic.AllianceLevel] =
        [
            "{level}!!! We're {level}! Who's next?",
            "NEW LEVEL! I ran round the house twice!",
            "Did you see that? We went up! Let's do it again!",
        ],
        [Topic.Borrowed] =
        [
            "{borrowed} is here! He's in the nets already! Thank you, {name}!",
            "Wow, thank you! He plays tomorrow! And the day after! And after that!",
            "You're the best! I'll tell you about every ball!",
            "{borrowed}! For seven whole matches! I've counted them twice!",
            "Thank you thank you thank you! He has the peg by the window!",
            "Everybody wants to sit beside {borrowed}! Thank you, {name}!",
            "He's here, he's here! I carried his bag! It was heavy!",
        ],
        [Topic.NobodyToLend] =
        [
            "I've been through all of mine, {name}, and none of them is what you need! Sorry! I'll look again!",
            "Oh no, I have nobody to spare! I'd come myself, but you haven't seen me bat!",
        ],
        [Topic.NeedsKeeper] =
        [
            "{player} can't feel his hands any more! Who has a spare keeper? Only for a few matches! Please!",
            "Help! My keeper {player} is worn out! I'll take anybody with gloves!",
        ],
        [Topic.NeedsBowler] =
        [
            "{player} has bowled and bowled, and now he can't! Can I have a bowler? For a few matches?",
            "I need a bowler! {player} is in the bath and won't come out!",
        ],
        [Topic.NeedsHelp] =
        [
            "{defeats} defeats in a row! We can't go on like this! Please lend me a {wanted}!",
            "We've lost {defeats} in a row, but I can feel it turning! All we need is a {wanted}!",
        ],
        [Topic.Press] =
        [
            "You're in the papers! I've cut it out and hung it up in our dressing room!",
            "I've read it! All of it! When's the next one?",
            "My whole team has read about you! Two of them want your autograph!",
        ],
    };
}
