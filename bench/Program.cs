using Bench;

Table.Begin();
PhysicsRows.Run();
DrawingRows.Run();
HandRows.Run();
NavigationRows.Run();
PlayRows.Run();
return Table.End();
