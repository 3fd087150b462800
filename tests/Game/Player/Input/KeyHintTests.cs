namespace Tests;

public sealed class KeyHintTests
{
    [Fact]
    public void A_newcomer_reads_which_key_comes_next_until_it_was_used()
    {
        using var yard = new MagnetYard();
        var game = yard.Game;
        var hints = game.The<KeyHint>();
        string? Hint() => game.Run(seconds: 0.6f).Texts.FirstOrDefault(text => text == hints._Text.Text.Replace('\u00A0', ' '));

        Assert.Equal("Look around: Mouse\nWalk: W A S D", Hint());
        game.LeftHand.Push(0, -1);
        game.Run(seconds: 0.3f);
        game.LeftHand.Push(0, 0);
        Assert.Null(Hint());

        var crate = yard.Crate(new(0.3f, 0, 5));
        game.RightHand.AimAt(crate.Object);
        Assert.Equal("Catch and carry it:\nhold Left click", Hint());
        yard.Take(crate);
        Assert.Equal("Pull it closer: E\nPush it away: Q", Hint());
        game.RightHand.Press(Button.One);
        yard.LetGo();
        Assert.Null(Hint());

        game.RightHand.AimAt(yard.Hands.PutCharger(Spirit.SpiritType.Fire, x: -1).Object);
        Assert.Equal("Take the spirit: Left click", Hint());
        game.RightHand.Press(Button.Trigger).AimAt(crate.Object);
        Assert.Equal("Your left hand is free.\nCatch with it: Right click", Hint());
        game.RightHand.AimAt(yard.Hands.Put(8, "Default"));
        Assert.Equal("Aim and shoot: Left click", Hint());
        game.RightHand.Press(Button.Trigger);
        Player.Instance.SetPlayerOptionEnabled(true);
        foreach (var topic in (string[])["Right click", "health", "Esc"])
        {
            Assert.Contains(topic, Hint());
            game.Run(seconds: 5.6f);
        }
        Assert.Null(Hint());

        game.LeftHand.Release(Button.Grip);
        game.RightHand.Release(Button.Grip);
        Assert.Equal("Take up your devices: G", Hint());
    }

    [Fact]
    public void The_next_player_in_another_slot_gets_every_hint_again()
    {
        using var yard = new MagnetYard();
        var hint = yard.Game.The<KeyHint>()._Text;
        foreach (var (slot, isNew) in new[] { (0, true), (-1, false), (0, false), (1, true) })
        {
            SaveDataManager.Instance.CurrentSaveSlot = slot;
            yard.Game.Run(seconds: 0.6f);
            Assert.Equal(isNew, hint.IsShown);
            yard.Game.LeftHand.Push(0, -1);
            yard.Game.Run(seconds: 0.3f);
            yard.Game.LeftHand.Push(0, 0);
        }
    }

    [Fact]
    public void A_stone_that_is_too_heavy_to_follow_the_hand_is_explained()
    {
        using var yard = new MagnetYard();
        var crate = yard.Crate(new(0.3f, 0, 5));
        crate.ChangeGrabbableLv(true);
        yard.Take(crate);
        yard.Swing(crate, -10, 0);
        Assert.Contains(yard.Game.Run(seconds: 0.6f).Texts, text => text.StartsWith("Too heavy"));
    }

    [Fact]
    public void The_hint_to_tear_an_object_loose_names_the_hand_that_can_catch_it_and_then_holds_it()
    {
        using var yard = new MagnetYard();
        var game = yard.Game;
        game.RightHand.AimAt(yard.Hands.PutCharger(Spirit.SpiritType.Fire, x: -1).Object).Press(Button.Trigger);
        var crate = yard.Crate(new(0.3f, 0, 5));
        crate.Object.Add(new TugAssist());
        Assert.Contains("Catch it: Right click\nHold on and yank aside: Mouse", game.Run(seconds: 0.6f).Texts);
        yard.Take(crate, game.LeftHand);
        Assert.Contains("Catch it: Right click\nHold on and yank aside: Mouse", game.Run(seconds: 0.6f).Texts);
    }

    [Fact]
    public void A_player_who_asks_for_her_hand_beside_the_ring_of_a_goal_is_sent_into_it()
    {
        using var yard = new GoalYard();
        yard.Bot.CarryPartnerTo("Goal", ahead: 3.7f);
        yard.Bot.Wait(() => yard.Game.The<HoldHandStage>().IsReadyPartner, 5);
        Assert.Contains("Step into the ring in front of her", yard.Game.Press(KeyCode.F).Run(seconds: 0.6f).Texts);
    }

    [Fact]
    public void A_click_without_the_devices_names_their_key_also_while_somebody_talks()
    {
        const string Hint = "Take up your devices: G";
        using var yard = new MagnetYard();
        var game = yard.Game;
        game.UseDesktopControls();
        game.Press(KeyCode.G);
        Assert.True(ScreenTexts.Instance.TryShow(this, ScreenText.Line, readingSeconds: 60));
        Assert.DoesNotContain(Hint, game.Run(seconds: 1).Texts);
        Assert.Contains(Hint, game.Press(KeyCode.MouseLeft).Run(seconds: 0.6f).Texts);
        Assert.DoesNotContain(Hint, game.Press(KeyCode.G).Run(seconds: 0.6f).Texts);
    }

    [Fact]
    public void A_click_in_vain_during_a_scene_says_how_to_skip_it()
    {
        const string Hint = "Wait for the scene to end\nSkip it: hold Left click";
        using var game = GameDriver.Enter("Ch1_Map4");
        var controls = game.UseDesktopControls();
        Assert.DoesNotContain(Hint, game.Run(seconds: 1).Texts);
        Assert.Contains(Hint, game.Press(KeyCode.MouseLeft).Run(seconds: 0.6f).Texts);

        controls.Set(KeyCode.MouseLeft, true);
        game.RunUntil(() => !VRInput.GetEventSkipEnabled());
        controls.Set(KeyCode.MouseLeft, false);
        Assert.DoesNotContain(Hint, game.Step(5).Texts);
    }

    [Fact]
    public void Hints_and_menus_follow_the_labels_of_the_gamepad_in_use()
    {
        using var game = GameDriver.Enter("Ch1_Map2");
        var controls = game.UseDesktopControls();
        var labels = "ABXY";
        KeyNames.Use(controls, key => key is >= KeyCode.PadSouth and <= KeyCode.PadNorth ? $"{labels[key - KeyCode.PadSouth]}" : "");
        Assert.Contains("Take up your devices: B", game.Press(KeyCode.PadEast).Run(seconds: 1).Texts);
        labels = "BAYX";
        Assert.Contains("Take up your devices: A", game.Step(2).Texts);

        game.Press(KeyCode.PadStart).Run(seconds: 1);
        game.Press(KeyCode.PadEast).Run(seconds: 1);
        Assert.True(Framework.Instance.IsPause(Framework.PauseType.Option));
        game.Press(KeyCode.PadSouth).Run(seconds: 1);
        Assert.False(Framework.Instance.IsPause(Framework.PauseType.Option));
    }

    [Theory]
    [InlineData(KeyCode.E)]
    [InlineData(KeyCode.PadEast)]
    public void Every_hint_fits_its_plate_in_every_language(KeyCode device)
    {
        using var game = GameDriver.Boot();
        var text = game.The<KeyHint>()._Text;
        var controls = new Controls();
        KeyNames.Use(controls, static _ => "");
        controls.Set(device, true);
        var questions = Tables.Get<SubtitleSO>("subtitles").List.FindAll(static row => row.Id.StartsWith("VO_P0001_Ask"));
        foreach (var hint in Tables.Get<CaptionSO>("captions").List.Where(row => row.Id.StartsWith("Hint.Text.")))
            foreach (var language in Enum.GetValues<Const.Language>())
            {
                LanguageManager.Instance.SetLanguage(language);
                LanguageManager.Instance.ApplyFontAndMaterial(text, LanguageSO.FontMaterialType.OutgameLayer4);
                var longestQuestion = questions.Select(row => row.Variations[0]![(int)language]).MaxBy(static question => question.Length);
                text.Text = LanguageManager.Instance.GetCaption(hint.Id).Replace("{Question}", longestQuestion);
                text.ShrinkToFit(text.AutoSizeMax);
                Assert.True(text.Size >= 0.75f * text.AutoSizeMax, $"{hint.Id} {language}: {text.Size / text.AutoSizeMax:P0}");
            }
    }
}
